import type { SearchResult } from './searchResult';

/** The action that a click on a search result starts. */
export type SearchAction = SimpleAction | ParametrizedAction;

type SimpleAction = {
  type: 'simple-action';
  searchResult: SearchResult;
  perform(): void;
  /** Leaves the search open. */
  preventAutoClose?: boolean;
  /** Keeps the typed text. */
  preventAutoInputReset?: boolean;
};

/** Needs one more value, which the search bar asks for. */
export type ParametrizedAction = {
  type: 'parametrized-action';
  searchResult: SearchResult;
  parameter: ActionParameter;
  perform(suggestion: Suggestion): void;
};

export type ActionParameter = {
  /** In the order in which they are shown. */
  getSuggestions(): Promise<Suggestion[]>;
  placeholder: string;
  /** Keeps the user from typing another value. */
  allowOnlySuggestions?: boolean;
  noSuggestionsAvailableMessage?: string;
};

export type Suggestion = { value: string; displayText: string };

export function toSuggestions(values: readonly string[]): Suggestion[] {
  return values.map((value) => ({ value, displayText: value }));
}
