import { useMemo, useSyncExternalStore } from 'react';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { StoreClient } from './StoreClient';
import type { AnyUpdateEvent, SyncChanges } from './SyncChanges';
import { useSyncContext } from './SyncContext';

/** Something that a component shows of the records. Keep it: another selector starts from scratch. */
export interface SyncStoreSelector<Value> {
  /** Over all records. */
  getValue(store: SyncStoreSnapshot): Value;
  /** After one change. The previous value back means that there is nothing to draw. */
  getUpdatedValue(previous: Value, event: { changes: SyncChanges; store: SyncStoreSnapshot }): Value;
}

/** Follows the records. The component is drawn again only when the value is another object. */
export function useSyncStoreSubscription<Value>(selector: SyncStoreSelector<Value>): Value {
  const client = useSyncContext();
  const follower = useMemo(() => new SelectorSubscription(selector, client), [selector, client]);
  return useSyncExternalStore(follower.subscribe, follower.getValue);
}

/** Computes the value once and then from what changes. */
export class SelectorSubscription<Value> {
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
      this._follow(event);
      if (this._value !== previous) notify();
    });

  private _computeValue(): void {
    const store = this._client.read();
    this._value = this._selector.getValue(store);
    this._seenVersion = store.updateVersion;
  }

  private _follow({ updateVersion, config, changes }: AnyUpdateEvent): void {
    if (!config.shouldReset && updateVersion === this._seenVersion + 1) {
      const store = this._client.read();
      this._value = this._selector.getUpdatedValue(this._value as Value, { changes, store });
      this._seenVersion = updateVersion;
    } else if (config.shouldReset || updateVersion > this._seenVersion) {
      this._computeValue();
    }
  }
}
