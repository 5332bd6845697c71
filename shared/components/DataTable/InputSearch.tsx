import type { FormEvent, ReactNode } from 'react';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

const { colors, radii, space, typography } = theme;

/** The room at the end of the field for what the caller draws there. */
const roomForChildren = 184;

const Pill = styledWith('form')<{ isBig: boolean }>(
  {
    position: 'relative',
    display: 'flex',
    width: '100%',
    maxWidth: 725,
    borderRadius: radii[5],
    overflow: 'hidden',
    background: colors.spotBackground[0],
    '&:focus-within': { outline: `1px solid ${colors.interactive.solid.primary.default}` },
  },
  ({ isBig }) => ({ height: isBig ? 48 : 40 }),
);

const Field = styledWith('input')<{ isBig: boolean; hasChildren: boolean }>(
  {
    flex: 1,
    minWidth: 0,
    border: 'none',
    outline: 'none',
    background: 'transparent',
    color: colors.text.main,
    '&::placeholder': { color: colors.text.muted, opacity: 1 },
    '&:disabled': { color: colors.text.disabled },
  },
  ({ isBig, hasChildren }) => ({
    ...typography[isBig ? 'body1' : 'body2'],
    padding: `0 ${hasChildren ? roomForChildren : space[3]}px 0 ${space[3]}px`,
  }),
);

const Addition = styledWith('div')({
  position: 'absolute',
  insetBlock: 0,
  right: 0,
  display: 'flex',
  alignItems: 'center',
  paddingInline: space[3],
  borderLeft: `1px solid ${colors.spotBackground[0]}`,
});

interface InputSearchProps {
  searchValue: string;
  setSearchValue(searchValue: string): void;
  /** Drawn inside the end of the field. */
  children?: ReactNode;
  bigInputSize?: boolean;
  autoFocus?: boolean;
  placeholder?: string;
  isDisabled?: boolean;
}

/** A search field that searches when the user presses Enter. */
export function InputSearch({
  searchValue,
  setSearchValue,
  children,
  bigInputSize = false,
  autoFocus = false,
  placeholder = 'Search...',
  isDisabled = false,
}: InputSearchProps) {
  function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    const text = new FormData(event.currentTarget).get('search');
    setSearchValue(typeof text === 'string' ? text : '');
  }

  return (
    <Pill role="search" isBig={bigInputSize} onSubmit={submit}>
      <Field
        name="search"
        autoComplete="off"
        aria-label={placeholder}
        defaultValue={searchValue}
        placeholder={placeholder}
        autoFocus={autoFocus}
        disabled={isDisabled}
        isBig={bigInputSize}
        hasChildren={children !== undefined}
      />
      {children && <Addition>{children}</Addition>}
    </Pill>
  );
}
