import { useMemo, useSyncExternalStore } from 'react';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { idleCallbackThrottle } from '../../kit/utils/idleCallbackThrottle';
import type { StoreClient } from './StoreClient';
import type { AnyUpdateEvent, SyncChanges } from './SyncChanges';
import { useSyncContext } from './SyncContext';

/** Derives a value from the store. Memoize it: a new selector object recomputes the value from scratch. */
export interface SyncStoreSelector<Value> {
  /** Computes the value from the whole store. */
  getValue(store: SyncStoreSnapshot): Value;
  /** Updates the value after one change. Return `previous` to avoid a re-render. */
  getUpdatedValue(previous: Value, event: { changes: SyncChanges; store: SyncStoreSnapshot }): Value;
}

/**
 * Subscribes to a selector and re-renders when it returns a different reference. Atom selectors (see
 * `cacheTaxonomy`) are the default for derived data. Use this hook when the value should be updated
 * incrementally from the changed records, as for counts or filters over all tasks, or when it needs the
 * store's indexes. Each component computes its own copy of the value.
 */
export function useSyncStoreSubscription<Value>(selector: SyncStoreSelector<Value>): Value {
  const subscription = useSelectorSubscription(selector);
  return useSyncExternalStore(subscription.subscribe, subscription.getValue);
}

/** Like `useSyncStoreSubscription`, for counters and other values that may follow an edit a moment later. */
export function useLateStoreSubscription<Value>(selector: SyncStoreSelector<Value>): Value {
  const subscription = useSelectorSubscription(selector);
  return useSyncExternalStore(subscription.subscribeLate, subscription.getValue);
}

function useSelectorSubscription<Value>(selector: SyncStoreSelector<Value>): SelectorSubscription<Value> {
  const client = useSyncContext();
  return useMemo(() => new SelectorSubscription(selector, client), [selector, client]);
}

/** Updates a selector's value incrementally, and recomputes it after a reset or a missed event. */
class SelectorSubscription<Value> {
  private _seenVersion = -1;
  private _value: Value | undefined;

  constructor(
    private readonly _selector: SyncStoreSelector<Value>,
    private readonly _client: StoreClient,
  ) {}

  readonly getValue = (): Value => {
    if (this._client.read().updateVersion !== this._seenVersion) this._computeValue();
    return this._value as Value;
  };

  readonly subscribe = (notify: () => void): (() => void) =>
    this._client.onAnyUpdate((event) => {
      const previous = this._value;
      this._applyEvent(event);
      if (this._value !== previous) notify();
    });

  /** Notifies once the browser is idle, after the frame that shows the edit. */
  readonly subscribeLate = (notify: () => void): (() => void) => {
    const notifyLate = idleCallbackThrottle(notify);
    const unsubscribe = this.subscribe(notifyLate);
    return () => {
      unsubscribe();
      notifyLate.cancel();
    };
  };

  private _computeValue(): void {
    const store = this._client.read();
    this._value = this._selector.getValue(store);
    this._seenVersion = store.updateVersion;
  }

  private _applyEvent({ updateVersion, config, changes }: AnyUpdateEvent): void {
    if (!config.shouldReset && updateVersion === this._seenVersion + 1) {
      const store = this._client.read();
      this._value = this._selector.getUpdatedValue(this._value as Value, { changes, store });
      this._seenVersion = updateVersion;
    } else if (config.shouldReset || updateVersion > this._seenVersion) {
      this._computeValue();
    }
  }
}
