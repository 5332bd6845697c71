export interface City {
  value: string;
  label: string;
}

/** Options for selects. */
export const cities: City[] = [
  'Amsterdam',
  'Berlin',
  'Copenhagen',
  'Gdańsk',
  'Lisbon',
  'Montréal',
  'Nairobi',
  'São Paulo',
  'Singapore',
  'Tallinn',
].map((label) => ({ value: label.toLowerCase(), label }));

/** Answers as a server would: after a moment, and with an error if the text is `!`. */
export async function findCities(typedText: string): Promise<City[]> {
  await new Promise((resolve) => setTimeout(resolve, 300));
  if (typedText === '!') throw new Error('The cluster is offline.');
  return cities.filter(({ value }) => value.includes(typedText.toLowerCase()));
}
