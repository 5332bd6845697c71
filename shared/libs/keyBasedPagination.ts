import { getErrorMessage } from '#common/error';
import { Store } from './stores/store';

export interface FetchAttempt {
  status: '' | 'processing' | 'success' | 'failed';
  statusText: string;
}

export interface FetchOptions {
  /** Starts again from the first page. */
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
  startKey: string;
}

function makeFirstState<Item>(): PaginationState<Item> {
  return { attempt: { status: '', statusText: '' }, finished: false, resources: [], startKey: '' };
}

/** Loads a list page by page, with one request at a time; answers to any earlier one are dropped. */
export class KeyBasedPagination<Item> extends Store<PaginationState<Item>> {
  private pending?: AbortController;

  constructor(
    /** May be exchanged at any time. */
    public fetchFunc: FetchPage<Item>,
    private readonly sizes: PageSizes,
  ) {
    super(makeFirstState());
  }

  /** Cancels what is under way, and forgets the list. */
  readonly clear = (): void => {
    this.cancel();
    this.publish(makeFirstState());
  };

  /** Stops quietly at the end of the list. After a failure only `force` goes on. */
  readonly fetch = async ({ clear, force }: FetchOptions = {}): Promise<void> => {
    if (clear) this.clear();
    const { attempt, finished, resources, startKey } = this.state;
    if (finished) return;
    if (!force && (this.pending || attempt.status === 'failed')) return;

    this.cancel();
    const request = new AbortController();
    this.pending = request;
    this.publish({ ...this.state, attempt: { status: 'processing', statusText: '' } });

    const limit = resources.length > 0 ? this.sizes.fetchMoreSize : this.sizes.initialFetchSize;
    try {
      const page = await this.fetchFunc({ limit, startKey }, request.signal);
      if (this.pending !== request) return;
      this.pending = undefined;
      this.publish({
        attempt: { status: 'success', statusText: '' },
        finished: !page.startKey,
        resources: [...resources, ...page.agents],
        startKey: page.startKey,
      });
    } catch (error) {
      // Whatever we have cancelled ourselves is no longer pending: this is a failure, even if it says "cancelled".
      if (this.pending !== request) return;
      this.pending = undefined;
      this.publish({ ...this.state, attempt: { status: 'failed', statusText: getErrorMessage(error) } });
    }
  };

  /** Cancels what is under way; the list stays. */
  readonly cancel = (): void => {
    const { pending } = this;
    this.pending = undefined;
    pending?.abort();
  };
}
