import { type FocusEvent, useEffect, useMemo, useRef } from 'react';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { useKeyboardShortcutFormatters, useKeyboardShortcuts } from '../hooks/useKeyboardShortcuts';
import { useStoreSelector } from '../hooks/useStoreSelector';
import type { WorkspacesState } from '../services/workspaces/workspace';
import { ActionPicker } from './ActionPicker';
import { ParameterPicker } from './ParameterPicker';
import { SearchContextProvider, useSearchContext } from './SearchContext';

const { colors, radii, space, typography } = theme;

const Bar = styledWith('div')({
  display: 'flex',
  alignItems: 'center',
  flex: '4 1 0',
  boxSizing: 'border-box',
  minWidth: 0,
  height: '100%',
  border: `1px solid ${colors.buttons.border.border}`,
  borderRadius: radii[2],
});

const Input = styledWith('input')({
  ...typography.body2,
  flex: '1 1 120px',
  minWidth: 0,
  height: 38,
  padding: `0 ${space[2]}px`,
  border: 'none',
  outline: 'none',
  background: 'none',
  color: colors.text.main,
  textOverflow: 'ellipsis',
  '&::placeholder': { color: colors.text.muted },
});

const Shortcut = styledWith('span')({
  ...typography.body3,
  flex: 'none',
  margin: `0 ${space[2]}px`,
  padding: `0 ${space[1]}px`,
  borderRadius: radii[1],
  background: colors.spotBackground[0],
  color: colors.text.muted,
  whiteSpace: 'nowrap',
});

/** Finds anything in every cluster. It is there as long as some workspace is active. */
export function SearchBarConnected() {
  const hasActiveWorkspace = useStoreSelector('workspacesService', isAnyActive);
  if (!hasActiveWorkspace) return null;
  return (
    <SearchContextProvider>
      <SearchBar />
    </SearchContextProvider>
  );
}

function SearchBar() {
  const search = useSearchContext();
  const { isOpen, open, close, isUserInteractionPaused, parametrizedAction } = search;
  const container = useRef<HTMLDivElement>(null);
  const { getAccelerator } = useKeyboardShortcutFormatters();
  useKeyboardShortcuts(useMemo(() => ({ openSearchBar: () => open() }), [open]));

  useEffect(() => {
    if (!isOpen || isUserInteractionPaused) return;
    const closeFromOutside = ({ target }: MouseEvent) => {
      const isHelpShown = isVisible(document.getElementById('predicate-documentation'));
      if (!isHelpShown && !container.current?.contains(target as Node)) close();
    };
    window.addEventListener('click', closeFromOutside, { capture: true });
    return () => window.removeEventListener('click', closeFromOutside, { capture: true });
  }, [isOpen, isUserInteractionPaused, close]);

  function leave({ relatedTarget }: FocusEvent) {
    if (isUserInteractionPaused || !relatedTarget || container.current?.contains(relatedTarget)) return;
    search.closeWithoutRestoringFocus();
  }

  const input = (
    <Input
      key={String(isOpen)}
      ref={search.inputRef}
      role="searchbox"
      placeholder={parametrizedAction?.parameter.placeholder ?? 'Search or jump to…'}
      spellCheck={false}
      autoFocus={isOpen}
      value={search.inputValue}
      onChange={({ target }) => search.setInputValue(target.value)}
      onFocus={({ relatedTarget }) => open(relatedTarget)}
      onBlur={leave}
    />
  );
  return (
    <Bar ref={container}>
      {!isOpen && input}
      {!isOpen && <Shortcut>{getAccelerator('openSearchBar')}</Shortcut>}
      {isOpen && !parametrizedAction && <ActionPicker input={input} />}
      {isOpen && parametrizedAction && <ParameterPicker input={input} action={parametrizedAction} />}
    </Bar>
  );
}

function isVisible(element: HTMLElement | null): boolean {
  return element?.checkVisibility() ?? false;
}

function isAnyActive({ rootClusterUri }: WorkspacesState): boolean {
  return rootClusterUri !== undefined;
}
