import { isEqual } from 'es-toolkit';
import {
  DEEP_LINK_ACTIONS,
  type DeepLinkAction,
  type DeepLinkParameters,
  type DeepLinkValue,
  isActionSupported,
} from './deepLinkActions';
import { DEEP_LINK_QUERY_PARAM, getActionParams } from './getActionParams';

type Listener = (value: never) => void;

/** Access to the router's query string, which can carry a deep link. */
export interface DeepLinkHistory {
  getSearch(): string;
  replaceSearch(search: string): void;
}

/** Dispatches deep links. A link whose action has no listener is queued until the first one subscribes. */
export class DeepLinker {
  private readonly _listeners = new Map<DeepLinkAction, Set<Listener>>();
  /** Oldest first. */
  private _queue: DeepLinkParameters[] = [];
  private _isHeld = false;

  constructor(private readonly _history: DeepLinkHistory) {
    const link = getActionParams(_history.getSearch());
    if (link) this._queue.push(link);
  }

  on<Action extends DeepLinkAction>(
    action: Action,
    listener: (value: DeepLinkValue<Action>) => void,
  ): () => void {
    const listeners = this._listeners.get(action) ?? new Set();
    this._listeners.set(action, listeners.add(listener));
    if (listeners.size === 1) this._takeFromQueue(action);
    return () => listeners.delete(listener);
  }

  off(): void {
    this._listeners.clear();
  }

  hasListener(action: DeepLinkAction): boolean {
    return !!this._listeners.get(action)?.size;
  }

  /** Queues all links until the returned function is called. */
  hold(): () => void {
    this._isHeld = true;
    return () => {
      this._isHeld = false;
      for (const link of this._queue) {
        const action = link.get('action') as DeepLinkAction;
        if (this.hasListener(action)) this._takeFromQueue(action);
      }
    };
  }

  push(link: DeepLinkParameters): void {
    const action = link.get('action');
    if (!isActionSupported(action)) return;
    if (this._isHeld || !this.hasListener(action)) {
      // A duplicate would stay queued and open unexpectedly when a listener subscribes later.
      if (!this._queue.some((queued) => isEqual(queued, link))) this._queue.push(link);
      return;
    }
    const value = DEEP_LINK_ACTIONS[action](link);
    if (value === undefined) return;
    for (const listener of [...(this._listeners.get(action) ?? [])]) listener(value as never);
  }

  private _takeFromQueue(action: DeepLinkAction): void {
    const link = this._queue.find((queued) => queued.get('action') === action);
    if (!link || this._isHeld) return;
    this._queue = this._queue.filter((queued) => queued !== link);
    this._removeFromQuery(action);
    this.push(link);
  }

  private _removeFromQuery(action: DeepLinkAction): void {
    const search = this._history.getSearch();
    if (getActionParams(search)?.get('action') !== action) return;
    const rest = new URLSearchParams(search);
    rest.delete(DEEP_LINK_QUERY_PARAM);
    this._history.replaceSearch(rest.size > 0 ? `?${rest}` : '');
  }
}
