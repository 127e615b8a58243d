import { isEqual, isUndefined, omitBy, pick } from 'es-toolkit';
import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../model/errors/VelmoAuthError';
import { UserDetailsRecord, type UserDetailsUpdates } from '../../model/records/UserDetailsRecord';
import { rebaseSuggestionFilters, type SuggestionFilters } from './rebaseSuggestionFilters';

export type UserDetailsUpdateStatus = 'idle' | 'loading' | 'error';
type UpdateServer = (token: string, updates: UserDetailsUpdates) => Promise<unknown>;

interface Item {
  status: UserDetailsUpdateStatus;
  updates: UserDetailsUpdates;
}

const REFUSALS: readonly unknown[] = [
  AuthStatusCode.INVALID_PARAMATER,
  AuthStatusCode.FORBIDDEN,
  AuthStatusCode.USER_ALREADY_EXIST,
];

/** Whether the service would refuse the same change again. */
function isChangeRefused(error: unknown): boolean {
  return VelmoAuthError.isVelmoAuthError(error) && REFUSALS.includes(error.code);
}

/** Returns the same object if no field changed. */
function applyItem(details: UserDetailsRecord, { updates }: Item): UserDetailsRecord {
  return UserDetailsRecord.edit(details, (copy) => UserDetailsRecord.update(copy, updates));
}

/** Returns the latest value of each field and setting. */
function combine(changes: readonly UserDetailsUpdates[]): UserDetailsUpdates {
  const updates: UserDetailsUpdates = {};
  for (const next of changes) {
    const webConfig = next.webConfig && { ...updates.webConfig, ...next.webConfig };
    Object.assign(updates, omitBy({ ...next, webConfig }, isUndefined));
  }
  return updates;
}

function combineItems(items: readonly Item[]): Item {
  return { status: 'idle', updates: combine(items.map(({ updates }) => updates)) };
}

/** Returns a change for each field and each setting. */
function split({ webConfig, ...fields }: UserDetailsUpdates): UserDetailsUpdates[] {
  return [
    ...Object.entries(fields).map(([name, value]) => ({ [name]: value })),
    ...Object.entries(webConfig ?? {}).map(([name, value]) => ({ webConfig: { [name]: value } })),
  ];
}

/** Whether the field or setting that `change` contains differs between the two versions of the details. */
function isFieldDifferent(change: UserDetailsUpdates, a: UserDetailsRecord, b: UserDetailsRecord): boolean {
  const { webConfig, ...fields } = change;
  const read = (details: UserDetailsRecord) => {
    const values: Record<string, unknown> = webConfig ? { ...details.webConfig } : { ...details };
    return pick(values, Object.keys(webConfig ?? fields));
  };
  return !isEqual(read(a), read(b));
}

/**
 * Holds the user's details with local changes applied optimistically. Changes are sent one request at a time,
 * and changes made while a request is in flight are merged into the next request.
 */
export class AuthUserDetailsUpdateQueue {
  private _queue: Item[] = [];
  private readonly _changeEmitter = createSingleEventEmitter();
  private _currentUpdatePromise: Promise<void> | undefined;
  private _hasRefusal = false;
  /** The suggestion filters in the last request. */
  private _sentFilters: SuggestionFilters | undefined;
  /** The confirmed details with the queued changes applied. It is replaced only when one of them changes. */
  private _visible: UserDetailsRecord;

  constructor(
    private _confirmed: UserDetailsRecord,
    private readonly _updateServer: UpdateServer,
    /** Changes from an earlier run. They are visible at once, and `retry` sends them. */
    unsent?: UserDetailsUpdates,
  ) {
    if (unsent) this._queue.push({ status: 'idle', updates: unsent });
    this._visible = this._queue.reduce(applyItem, _confirmed);
  }

  onChange(listener: () => void): () => void {
    return this._changeEmitter.on(listener);
  }

  getStatus(): UserDetailsUpdateStatus {
    if (this._queue.length === 0) return 'idle';
    return this._queue.some(({ status }) => status === 'error') ? 'error' : 'loading';
  }

  /** Whether the service has refused a change, which was undone, and the user hasn't dismissed that. */
  hasRefusal(): boolean {
    return this._hasRefusal;
  }

  dismissRefusal(): void {
    this._hasRefusal = false;
  }

  getUserDetails(): UserDetailsRecord {
    return this._visible;
  }

  /** Returns the details without the queued changes. */
  getConfirmed(): UserDetailsRecord {
    return this._confirmed;
  }

  /** Returns the changes that the service has neither accepted nor refused. */
  getUnsentUpdates(): UserDetailsUpdates {
    return combineItems(this._queue).updates;
  }

  /**
   * Resolves when the service has accepted the change. Rejects if the request fails, which leaves the change in
   * the queue, or if the service refuses a part of it, which is then undone.
   */
  async update(token: string, updates: UserDetailsUpdates): Promise<void> {
    this._queue.push({ status: 'idle', updates });
    if (this._currentUpdatePromise) {
      this._mergeWaiting();
      this._emitChange();
      return this._currentUpdatePromise;
    }
    // Without a request in flight, all earlier items are left over from a failure or an earlier run.
    this._queue = [combineItems(this._queue)];
    this._currentUpdatePromise = this._send(token).finally(() => {
      this._currentUpdatePromise = undefined;
    });
    return this._currentUpdatePromise;
  }

  revert(): void {
    if (this._queue.length === 0) return;
    this._queue = [];
    this._emitChange();
  }

  /** Sends the changes that could not be sent, or waits for the request in flight. */
  async retry(token: string): Promise<void> {
    if (this._queue.length > 0) await (this._currentUpdatePromise ?? this.update(token, {}));
  }

  /** Takes in details from the service. Queued changes stay on top of them. */
  merge(details: Partial<UserDetailsRecord>): void {
    const source = { ...this._confirmed, ...details };
    const merged = UserDetailsRecord.edit(this._confirmed, (copy) => UserDetailsRecord.merge(copy, source));
    if (merged === this._confirmed) return;
    // The service also announces what this device has just sent.
    const isOwnChange = isEqual(merged.myDaySuggestionFilters, this._sentFilters);
    if (!isOwnChange) this._rebaseFilters(merged.myDaySuggestionFilters);
    this._confirmed = merged;
    this._emitChange();
  }

  destroy(): void {
    this._queue = [];
    this._changeEmitter.off();
  }

  private async _send(token: string): Promise<void> {
    let refusal: unknown;
    const handleRefusal = (error: unknown) => {
      refusal = error;
    };
    for (let item = this._queue[0]; item; item = this._queue[0]) {
      item.status = 'loading';
      this._emitChange();
      const { _confirmed: before } = this;
      const { myDaySuggestionFilters: sentFilters } = item.updates;
      this._sentFilters = sentFilters;
      let accepted: UserDetailsUpdates;
      try {
        accepted = await this._sendAcceptable(token, item.updates, handleRefusal);
      } catch (error) {
        item.status = 'error';
        throw error;
      }
      // What another device has changed during the request may be newer. If it isn't, the service announces this
      // change after it.
      const latest = split(accepted).filter((change) => !isFieldDifferent(change, before, this._confirmed));
      this._confirmed = applyItem(this._confirmed, { ...item, updates: combine(latest) });
      if (this._queue[0] !== item) continue;
      const { myDaySuggestionFilters } = item.updates;
      // The filters of both devices must survive, but the service has kept only those that it received last.
      if (
        accepted.myDaySuggestionFilters &&
        myDaySuggestionFilters &&
        !isEqual(myDaySuggestionFilters, sentFilters)
      )
        item.updates = { myDaySuggestionFilters };
      else this._queue.shift();
    }
    this._hasRefusal ||= refusal !== undefined;
    this._emitChange();
    if (refusal) throw refusal;
  }

  /**
   * Returns the changes that the service has accepted. If it refuses several at once, each half is sent separately,
   * so that one invalid value doesn't keep the others from being saved.
   */
  private async _sendAcceptable(
    token: string,
    updates: UserDetailsUpdates,
    onRefused: (error: unknown) => void,
  ): Promise<UserDetailsUpdates> {
    try {
      await this._updateServer(token, updates);
      return updates;
    } catch (error) {
      if (!isChangeRefused(error)) throw error;
      const parts = split(updates);
      if (parts.length <= 1) {
        onRefused(error);
        return {};
      }
      const middle = Math.ceil(parts.length / 2);
      const accepted: UserDetailsUpdates[] = [];
      for (const half of [parts.slice(0, middle), parts.slice(middle)]) {
        accepted.push(await this._sendAcceptable(token, combine(half), onRefused));
      }
      return combine(accepted);
    }
  }

  /** Keeps the filters that another device has changed, because an update replaces them all. */
  private _rebaseFilters(current: SuggestionFilters): void {
    const before = this._confirmed.myDaySuggestionFilters;
    for (const item of this._queue) {
      const filters = item.updates.myDaySuggestionFilters;
      if (!filters) continue;
      const myDaySuggestionFilters = rebaseSuggestionFilters(before, filters, current);
      item.updates = { ...item.updates, myDaySuggestionFilters };
    }
  }

  /** Merges the queued items, so that at most one waits behind the item in flight. */
  private _mergeWaiting(): void {
    const [first, ...waiting] = this._queue;
    if (first && waiting.length > 1) this._queue = [first, combineItems(waiting)];
  }

  private _emitChange(): void {
    const visible = this._queue.reduce(applyItem, this._confirmed);
    this._visible = UserDetailsRecord.edit(this._visible, (copy) => UserDetailsRecord.merge(copy, visible));
    try {
      this._changeEmitter.emit();
    } catch (error) {
      this._queue = [];
      this._visible = this._confirmed;
      throw error;
    }
  }
}
