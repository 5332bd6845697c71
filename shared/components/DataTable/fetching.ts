/** How a table asks its caller for further rows. */
export interface Fetching {
  onFetchNext?: () => void;
  onFetchPrev?: () => void;
  /** Asks for more rows than the table was given. */
  onFetchMore?: () => void;
  fetchStatus?: FetchStatus;
  /** Keeps the rows in sight while more are loading. */
  disableLoadingIndicator?: boolean;
}

export type FetchStatus = 'loading' | 'disabled' | '';
