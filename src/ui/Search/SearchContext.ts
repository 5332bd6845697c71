import { type ComponentType, createContext, type ReactNode, type RefObject, use } from 'react';
import type { SearchFilter } from '../services/search/searchResult';

export type AddWindowEventListener = <Type extends keyof WindowEventMap>(
  type: Type,
  listener: (event: WindowEventMap[Type]) => void,
  options?: AddEventListenerOptions,
) => { cleanup?: () => void };

/** What the open search shows around its text field. */
export type SearchPicker = {
  picker: ComponentType<{ input: ReactNode }>;
  /** Of the text field. */
  placeholder: string;
};

export type SearchContextValue = {
  /** The text field that is shown now. */
  inputRef: RefObject<HTMLInputElement | null>;
  inputValue: string;
  setInputValue(value: string): void;
  resetInput(): void;
  filters: readonly SearchFilter[];
  setFilter(filter: SearchFilter): void;
  removeFilter(filter: SearchFilter): void;
  /** The user writes a query in the predicate language, whose results show in a tab only. */
  advancedSearchEnabled: boolean;
  toggleAdvancedSearch(): void;
  activePicker: SearchPicker;
  /** The next picker begins without a text. If none is named, it is the first one. */
  changeActivePicker(picker?: SearchPicker): void;
  isOpen: boolean;
  /** Remembers who gets the focus back: the given element, or else the one that has it now. */
  open(previouslyActive?: Element | null): void;
  close(): void;
  closeWithoutRestoringFocus(): void;
  /** While a dialog is in front, neither keys nor clicks in it mean the search. */
  pauseUserInteraction(action: () => Promise<unknown>): Promise<void>;
  /** Adds nothing during such a pause, and is another function when one begins or ends. */
  addWindowEventListener: AddWindowEventListener;
  /** The listener itself, or nothing during a pause. */
  makeEventListener<Listener>(listener: Listener): Listener | undefined;
};

export const SearchContext = createContext<SearchContextValue | undefined>(undefined);

export function useSearchContext(): SearchContextValue {
  const context = use(SearchContext);
  if (!context) throw new Error('useSearchContext must be used within a SearchContextProvider');
  return context;
}
