import type { ReactNode } from 'react';
import { Check, Warning } from '#design/Icon';
import { styledWith } from '#design/styleProps';
import { P } from '#design/Text';
import { theme } from '#design/theme';
import { DataTable, type DataTableProps } from '#shared/components/DataTable';

const { colors, fonts, radii, space, typography } = theme;

/** The findings of a check begin with this icon or with `WarningGlyph`. */
export function SuccessGlyph() {
  return <Check size="small" color="interactive.solid.success.default" style={onTheLine} />;
}

export function WarningGlyph() {
  return <Warning size="small" color="interactive.solid.alert.default" style={onTheLine} />;
}

const onTheLine = { verticalAlign: 'text-bottom' };

const Preformatted = styledWith('pre')({
  margin: 0,
  padding: space[2],
  borderRadius: radii[2],
  background: colors.levels.sunken,
  ...typography.body3,
  fontFamily: fonts.mono,
  tabSize: 4,
  whiteSpace: 'pre-wrap',
  overflowWrap: 'anywhere',
});

export function ErrorBlock({ children }: { children: string }) {
  return <Preformatted style={{ marginBottom: space[3] }}>{children}</Preformatted>;
}

const Summary = styledWith('summary')({ cursor: 'pointer', overflowWrap: 'anywhere' });

/** Hides a long text until the user unfolds it. */
export function Disclosure({ summary, children }: { summary: ReactNode; children: string }) {
  return (
    <details>
      <Summary>{summary}</Summary>
      <Preformatted style={{ marginTop: space[2] }}>{children}</Preformatted>
    </details>
  );
}

/** A paragraph with names and addresses, which may be long. */
export function Finding({ children }: { children: ReactNode }) {
  return <P style={{ overflowWrap: 'anywhere' }}>{children}</P>;
}

const Names = styledWith('div')({ '& td': { fontFamily: fonts.mono, overflowWrap: 'anywhere' } });

/** A table of names and addresses, which may be long. */
export function NamesTable<Row extends object>(table: Pick<DataTableProps<Row>, 'data' | 'columns'>) {
  return (
    <Names>
      <DataTable {...table} emptyText="" />
    </Names>
  );
}
