import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { LazyModule } from '../../kit/hooks/LazyModule';
import type { SearchIndex } from './SearchIndex';
import { createSubscription } from './Subscription';
import type { SearchBoostConfig, UserSearchOptions, UserSearchResult } from './UserSearchDocument';

/** In milliseconds. */
export const DEBOUNCE_SPEED = 30;
/** How long the index outlives its last user, who may search again, in milliseconds. */
const INDEX_LIFETIME = 60_000;
/** Indexing pauses after this many milliseconds, so that typing and animations stay smooth. */
const SLICE_DURATION = 8;

const indexModule = new LazyModule(() => import('./SearchIndex'));

/** Nested timeouts wait at least 4 ms each, which would make indexing take half as long again. */
function yieldToEvents(): Promise<void> {
  const { port1, port2 } = new MessageChannel();
  return new Promise((resolve) => {
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(null);
  });
}

export interface SearchState {
  /** The query of the last completed search. */
  readonly searchValue: string;
  readonly searchResults: readonly UserSearchResult[];
}

export interface SearchEngineHost {
  getStoreState(): SyncStoreSnapshot;
  getBoostConfig(): SearchBoostConfig | undefined;
  /** Called when the search code could not be loaded or a search failed. */
  onError(error: unknown): void;
}

/** The latest update of the index. */
interface IndexUpdate {
  /** Identifies the store version and options that the index gets. */
  readonly key: string;
  readonly controller: AbortController;
  isFinished: boolean;
  finished: Promise<void>;
}

/** Runs the window's searches one at a time. A new search replaces the pending one. */
export class SearchEngine {
  readonly searchSubscription = createSubscription<SearchState>(() => ({
    searchValue: '',
    searchResults: [],
  }));

  private _index: SearchIndex | null = null;
  private _update: IndexUpdate | null = null;
  private _indexHolders = 0;
  private _debounceTimer: ReturnType<typeof setTimeout> | undefined;
  private _run: AbortController | null = null;

  constructor(private readonly _host: SearchEngineHost) {}

  readonly search = (query: string, options: UserSearchOptions = {}): void => {
    clearTimeout(this._debounceTimer);
    this._debounceTimer = setTimeout(() => this.searchImmediate(query, options), DEBOUNCE_SPEED);
  };

  /** Skips the debounce. The results arrive before this returns, unless the index must be loaded or built first. */
  readonly searchImmediate = (query: string, options: UserSearchOptions = {}): void => {
    clearTimeout(this._debounceTimer);
    const publish = (searchResults: UserSearchResult[]) =>
      this.searchSubscription.set({ searchValue: query, searchResults });
    if (query.trim()) {
      void this._withIndex(options, (index) => publish(index.search(query, this._host.getBoostConfig())));
      return;
    }
    publish([]);
    if (this._indexHolders > 0) void this._withIndex(options);
    else this._stop();
  };

  readonly cancel = (): void => {
    clearTimeout(this._debounceTimer);
    this._stop();
    const state = this.searchSubscription.getCurrentValue();
    this.searchSubscription.set({ ...state, searchResults: [...state.searchResults] });
  };

  /** Builds the index in the background and keeps it until a minute after the returned function has been called. */
  readonly holdIndex = (options: UserSearchOptions = {}): (() => void) => {
    this._indexHolders++;
    if (!this._run) void this._withIndex(options);
    return () => {
      setTimeout(() => {
        this._indexHolders--;
        if (!this._run) this._stop();
      }, INDEX_LIFETIME);
    };
  };

  destroy(): void {
    clearTimeout(this._debounceTimer);
    this._stop();
  }

  private async _withIndex(options: UserSearchOptions, use?: (index: SearchIndex) => void): Promise<void> {
    this._run?.abort();
    this._run = new AbortController();
    const { signal } = this._run;
    try {
      const { SearchIndex } = indexModule.loaded ?? (await indexModule.load());
      signal.throwIfAborted();
      this._index ??= new SearchIndex();
      const index = this._index;
      const store = this._host.getStoreState();
      const now = Date.now();
      // With a date filter the documents also depend on the time.
      const key = JSON.stringify([store.updateVersion, options, options.searchDateFilter && now]);
      // A user who types on must not make the index start over.
      const update =
        this._update?.key === key ? this._update : this._startUpdate(key, index.update(store, options, now));
      if (!update.isFinished) {
        await update.finished;
        signal.throwIfAborted();
      }
      use?.(index);
    } catch (error) {
      if (!signal.aborted) this._host.onError(error);
    } finally {
      if (!signal.aborted) this._stop();
    }
  }

  private _startUpdate(key: string, steps: Iterable<void>): IndexUpdate {
    this._update?.controller.abort();
    const controller = new AbortController();
    const update = { key, controller, isFinished: false, finished: Promise.resolve() };
    this._update = update;
    update.finished = this._runUpdate(steps, controller.signal).then(
      () => {
        update.isFinished = true;
      },
      (error) => {
        if (this._update === update) this._update = null;
        throw error;
      },
    );
    return update;
  }

  private async _runUpdate(steps: Iterable<void>, signal: AbortSignal): Promise<void> {
    let sliceStart = performance.now();
    for (const _step of steps) {
      if (performance.now() - sliceStart < SLICE_DURATION) continue;
      await yieldToEvents();
      signal.throwIfAborted();
      sliceStart = performance.now();
    }
  }

  private _stop(): void {
    this._run?.abort();
    this._run = null;
    if (this._indexHolders > 0) return;
    this._update?.controller.abort();
    this._update = null;
    this._index = null;
  }
}
