import { uniqBy } from 'es-toolkit';
import { isHttpError } from '../rest/createHttpError';
import type { Page } from '../rest/RecordData';
import { ERROR_UNKNOWN_CARD_ID } from '../rest/serviceErrorCodes';
import type { ActivityUpdate } from './ActivityUpdate';
import { type FeedRange, POLLING_INTERVAL } from './activityRequests';

const UNKNOWN_CARD_RETRIES = 5;
const UNKNOWN_CARD_RETRY_DELAY = 1000;
/** The service treats `after=0` as no cursor at all. */
const EARLIEST_CURSOR = 1;

type Cursor = Pick<FeedRange, 'after' | 'before'>;
type FetchPage = (cursor: Cursor, signal: AbortSignal) => Promise<Page<ActivityUpdate>>;

export interface CardFeedState {
  /** Oldest first. */
  readonly data: readonly ActivityUpdate[];
  readonly fetching: boolean;
  /** Whether the last request failed. */
  readonly fetchError: boolean;
  readonly canFetchOlder: boolean;
  /** False while the service doesn't know the card, because it has not been synced yet. */
  readonly isBackendCardReady: boolean;
}

/** The updates that a feed has loaded without a gap. */
export interface LoadedUpdates extends Pick<CardFeedState, 'data' | 'canFetchOlder'> {
  /** The dates of the first and the last one. */
  readonly range: { readonly oldest: number; readonly newest: number };
}

/** The loaded part of one card's feed. It grows backwards on request, and forwards by polling. */
export class CardFeed {
  private _state: CardFeedState = {
    data: [],
    fetching: false,
    fetchError: false,
    canFetchOlder: true,
    isBackendCardReady: true,
  };
  /**
   * The dates between which every update has been loaded. The user's own comments don't extend the range,
   * or a poll would skip what others wrote just before them.
   */
  private _range: LoadedUpdates['range'] | null = null;
  /** Whether `loadNewer` was called during a request, whose response may lack the newest updates. */
  private _mustLoadNewer = false;
  private _retriesLeft = UNKNOWN_CARD_RETRIES;
  private _running: AbortController | null = null;
  private _timer: ReturnType<typeof setTimeout> | undefined;
  private readonly _listeners = new Set<() => void>();

  /** `getEarlier` returns what an earlier feed of the card has loaded. It is shown if the service can't be reached. */
  constructor(
    private readonly _fetchPage: FetchPage,
    private readonly _getEarlier: () => LoadedUpdates | undefined = () => undefined,
  ) {}

  readonly getState = (): CardFeedState => this._state;

  getLoaded(): LoadedUpdates | null {
    const { data, canFetchOlder } = this._state;
    return this._range && { data, canFetchOlder, range: this._range };
  }

  readonly subscribe = (listener: () => void): (() => void) => {
    this._listeners.add(listener);
    return () => this._listeners.delete(listener);
  };

  start(): void {
    this._running = new AbortController();
    this.loadNewer();
  }

  stop(): void {
    this._running?.abort();
    this._running = null;
    clearTimeout(this._timer);
    this._set({ fetching: false });
  }

  readonly loadOlder = (): void => {
    if (this._state.canFetchOlder) void this._load({ before: this._range?.oldest });
  };

  readonly loadNewer = (): void => {
    this._mustLoadNewer = this._state.fetching;
    void this._load({ after: this._range?.newest });
  };

  readonly retry = (): void => {
    this._set({ fetchError: false });
    this.loadNewer();
  };

  add(updates: readonly ActivityUpdate[]): void {
    const data = uniqBy([...this._state.data, ...updates], ({ id }) => id);
    if (data.length === this._state.data.length) return;
    this._set({ data: data.sort((a, b) => a.creationDate - b.creationDate) });
  }

  private async _load(cursor: Cursor): Promise<void> {
    const signal = this._running?.signal;
    if (!signal || this._state.fetching) return;
    clearTimeout(this._timer);
    this._set({ fetching: true });
    let delay: number;
    try {
      const page = await this._fetchPage(cursor, signal);
      signal.throwIfAborted();
      delay = this._receive(page, cursor);
    } catch (error) {
      if (signal.aborted) return;
      delay = this._fail(error);
    }
    this._timer = setTimeout(this.loadNewer, delay);
  }

  /** Returns the milliseconds until the next poll. */
  private _receive({ data, is_last_page }: Page<ActivityUpdate>, { after }: Cursor): number {
    const dates = data.map(({ creationDate }) => creationDate);
    const { oldest = Number.MAX_SAFE_INTEGER, newest = EARLIEST_CURSOR } = this._range ?? {};
    this._range = { oldest: Math.min(oldest, ...dates), newest: Math.max(newest, ...dates) };
    this.add(data);
    this._set({
      fetching: false,
      fetchError: false,
      isBackendCardReady: true,
      ...(!after && { canFetchOlder: !is_last_page }),
    });
    return (after && !is_last_page) || this._mustLoadNewer ? 0 : POLLING_INTERVAL;
  }

  /** Returns the milliseconds until the next attempt. */
  private _fail(error: unknown): number {
    const isUnknownCard = isHttpError(error) && error.errorCode === ERROR_UNKNOWN_CARD_ID;
    if (isUnknownCard && this._retriesLeft > 0) {
      this._retriesLeft -= 1;
      this._set({ fetching: false, isBackendCardReady: false });
      return UNKNOWN_CARD_RETRY_DELAY;
    }
    // An error response may mean that the user can't see the card any more.
    const earlier = this._range || isHttpError(error) ? undefined : this._getEarlier();
    if (earlier) {
      this._range = earlier.range;
      this.add(earlier.data);
      this._set({ canFetchOlder: earlier.canFetchOlder });
    }
    this._set({ fetching: false, fetchError: true });
    return POLLING_INTERVAL;
  }

  private _set(changes: Partial<CardFeedState>): void {
    this._state = { ...this._state, ...changes };
    for (const listener of this._listeners) listener();
  }
}
