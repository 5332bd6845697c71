/** The name of a field of a record. */
export type Field<Row> = keyof Row & string;

/** Decides for one field whether it matches; the search text arrives in upper case. */
export type FieldMatcher<Row> = (value: unknown, searchValue: string, field: Field<Row>) => boolean;

interface MatchOptions<Row> {
  /** The fields to look at; without them all that the record has. */
  searchableProps?: readonly Field<Row>[];
  /** Asked about each field first. */
  cb?: FieldMatcher<Row>;
}

/** Whether a record holds the search text in one of its fields, in upper or lower case. Empty fields hold nothing. */
export function match<Row extends object>(
  row: Row,
  searchValue: string,
  options: MatchOptions<Row>,
): boolean {
  return createMatcher(searchValue, options)(row);
}

/** The same for many records: the search text changes its case only once. */
export function createMatcher<Row extends object>(
  searchValue: string,
  { searchableProps, cb }: MatchOptions<Row>,
): (row: Row) => boolean {
  const searched = searchValue.toLocaleUpperCase();

  function holds(value: unknown, field: Field<Row>): boolean {
    if (!value) return false;
    // Every text holds the empty one, and to change the case of thousands takes as long as to sort them.
    return !searched || cb?.(value, searched, field) || textOf(value).toLocaleUpperCase().includes(searched);
  }
  return (row) =>
    (searchableProps ?? (Object.keys(row) as Field<Row>[])).some((field) => holds(row[field], field));
}

/** One matcher for several: it accepts what any of them accepts. */
export function searchAndFilterCb<Row>(matchers: readonly FieldMatcher<Row>[] = []): FieldMatcher<Row> {
  return (value, searchValue, field) => matchers.some((matches) => matches(value, searchValue, field));
}

/** A value as its reader knows it; a record has no text. */
export function textOf(value: unknown): string {
  const hasText = typeof value !== 'object' || Array.isArray(value) || value instanceof Date;
  return hasText ? String(value) : '';
}
