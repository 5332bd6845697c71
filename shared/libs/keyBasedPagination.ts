import { getErrorMessage } from '#common/error';
import { Store } from './stores/store';

export interface FetchAttempt {
  status: '' | 'processing' | 'success' | 'failed';
  statusText: string;
}

export interface FetchOptions {
  /** Starts again from the first page; the old list stays until that is there. */
  clear?: boolean;
  /** Also after a failure, and in place of a request that is under way. */
  force?: boolean;
}

/** Gets the page that begins at a key; an empty key in the answer ends the list. */
export type FetchPage<Item> = (
  page: { limit: number; startKey: string },
  signal: AbortSignal,
) => Promise<{ startKey: string; agents: Item[] }>;

export interface PageSizes {
  initialFetchSize: number;
  fetchMoreSize: number;
}

interface PaginationState<Item> {
  /** How far the latest request is. */
  attempt: FetchAttempt;
  finished: boolean;
  /** All pages so far. */
  resources: Item[];
  /** The resources were listed before the list was started again. */
  isOutdated: boolean;
  startKey: string;
}

function makeFirstState<Item>(resources: Item[] = []): PaginationState<Item> {
  return {
    attempt: { status: '', statusText: '' },
    finished: false,
    resources,
    isOutdated: resources.length > 0,
    startKey: '',
  };
}

/** Loads a list page by page, with one request at a time; answers to any earlier one are dropped. */
export class KeyBasedPagination<Item> extends Store<PaginationState<Item>> {
  private pending?: AbortController;

  constructor(
    private fetchFunc: FetchPage<Item>,
    private readonly sizes: PageSizes,
  ) {
    super(makeFirstState());
  }

  /** Lists something else from now on, as soon as the next page is asked for. */
  replaceFetchFunc(fetchFunc: FetchPage<Item>): void {
    if (fetchFunc === this.fetchFunc) return;
    this.fetchFunc = fetchFunc;
    this.startAgain();
  }

  private startAgain(): void {
    this.cancel();
    this.publish(makeFirstState(this.state.resources));
  }

  /** Stops quietly at the end of the list. After a failure only `force` goes on. */
  readonly fetch = async ({ clear, force }: FetchOptions = {}): Promise<void> => {
    if (clear) this.startAgain();
    const { attempt, finished, isOutdated, startKey } = this.state;
    const resources = isOutdated ? [] : this.state.resources;
    if (finished) return;
    if (!force && (this.pending || attempt.status === 'failed')) return;

    this.cancel();
    const request = new AbortController();
    this.pending = request;
    this.setState({ attempt: { status: 'processing', statusText: '' } });

    const limit = resources.length > 0 ? this.sizes.fetchMoreSize : this.sizes.initialFetchSize;
    try {
      const page = await this.fetchFunc({ limit, startKey }, request.signal);
      if (this.pending !== request) return;
      this.pending = undefined;
      this.publish({
        attempt: { status: 'success', statusText: '' },
        finished: !page.startKey,
        resources: [...resources, ...page.agents],
        isOutdated: false,
        startKey: page.startKey,
      });
    } catch (error) {
      // A request that we have cancelled ourselves is no longer pending. Any other has failed, even if it says "cancelled".
      if (this.pending !== request) return;
      this.pending = undefined;
      const attempt = { status: 'failed', statusText: getErrorMessage(error) } as const;
      this.setState({ attempt, resources, isOutdated: false });
    }
  };

  /** Cancels what is under way; the list stays. */
  readonly cancel = (): void => {
    const { pending } = this;
    this.pending = undefined;
    pending?.abort();
  };
}
