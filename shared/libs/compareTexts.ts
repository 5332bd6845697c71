// One collator for all lists: creating one takes as long as thousands of comparisons.
const collator = new Intl.Collator(undefined, { numeric: true });

/** Compares names by the rules of the user's language, with "node-2" before "node-10". */
export const compareTexts: (a: string, b: string) => number = collator.compare;
