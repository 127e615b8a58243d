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

/** The page's own address, as far as a link can stand in it. */
export interface DeepLinkHistory {
  getSearch(): string;
  replaceSearch(search: string): void;
}

/** Hands links to the screens that open them. What nobody can open yet waits for the first who can. */
export class DeepLinker {
  private readonly _listeners = new Map<DeepLinkAction, Set<Listener>>();
  /** Oldest first. */
  private _queue: DeepLinkParameters[] = [];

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

  push(link: DeepLinkParameters): void {
    const action = link.get('action');
    if (!isActionSupported(action)) return;
    if (!this.hasListener(action)) {
      // Asking twice for the same thing is asking once: the second would open it again some day, unasked.
      if (!this._queue.some((waiting) => isEqual(waiting, link))) this._queue.push(link);
      return;
    }
    const value = DEEP_LINK_ACTIONS[action](link);
    if (value === undefined) return;
    for (const listener of [...(this._listeners.get(action) ?? [])]) listener(value as never);
  }

  private _takeFromQueue(action: DeepLinkAction): void {
    const link = this._queue.find((waiting) => waiting.get('action') === action);
    if (!link) return;
    this._queue = this._queue.filter((waiting) => waiting !== link);
    this._removeFromAddress(action);
    this.push(link);
  }

  private _removeFromAddress(action: DeepLinkAction): void {
    const search = this._history.getSearch();
    if (getActionParams(search)?.get('action') !== action) return;
    const rest = new URLSearchParams(search);
    rest.delete(DEEP_LINK_QUERY_PARAM);
    this._history.replaceSearch(rest.size > 0 ? `?${rest}` : '');
  }
}
