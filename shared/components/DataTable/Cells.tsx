import { styledWith } from '#design/styleProps';
import { textOf } from './match';

/** A cell of a table's body. */
export const Cell = styledWith('td')<{ align?: 'left' | 'center' | 'right' | 'justify' }>(({ align }) => ({
  textAlign: align,
}));

/** A cell that shows a value as text. Empty values, and the number zero, leave it empty. */
export function TextCell({ data }: { data: unknown }) {
  return <Cell>{data ? textOf(data) : null}</Cell>;
}
