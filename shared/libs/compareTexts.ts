// One collator for all lists: to make one takes as long as thousands of comparisons.
const collator = new Intl.Collator(undefined, { numeric: true });

/** The order of names for people: by their language, and "node-2" before "node-10". */
export const compareTexts: (a: string, b: string) => number = collator.compare;
