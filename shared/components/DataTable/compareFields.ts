import { compareTexts } from '#shared/libs/compareTexts';

/** What a field's value is compared by. Reading it once for each row is much faster than at each comparison. */
export interface Comparable {
  text?: string;
  /** The instant of a text that reads as a date. */
  time?: number;
  /** Not a number where the value has no numeric reading. */
  number: number;
}

const isoDate = /^\d{4}-\d\d-\d\d(T\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:\d\d)?)?$/;

/** Whether a value is a text in an ISO 8601 form of a date, alone or with a time. */
export function isISODate(value: unknown): value is string {
  return typeof value === 'string' && isoDate.test(value) && !Number.isNaN(Date.parse(value));
}

export function toComparable(value: unknown): Comparable {
  if (typeof value !== 'string') return { number: Number(value) };
  return { text: value, time: isISODate(value) ? Date.parse(value) : undefined, number: Number(value) };
}

/** Dates by their instant, texts by the user's language, and everything else as numbers. */
export function compareFields(a: Comparable, b: Comparable): number {
  if (a.text !== undefined && b.text !== undefined) {
    return a.time !== undefined && b.time !== undefined ? a.time - b.time : compareTexts(a.text, b.text);
  }
  return rank(a) - rank(b) || a.number - b.number || 0;
}

/** What can't be compared as a number comes last: texts, and after them the rows without a value. */
function rank({ text, number }: Comparable): number {
  if (!Number.isNaN(number)) return 0;
  return text === undefined ? 2 : 1;
}
