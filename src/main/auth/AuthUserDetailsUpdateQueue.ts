import { produce } from 'immer';
import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';
import { UserDetailsRecord } from '../../model/records/UserDetailsRecord';

export const UPDATABLE_USER_DETAILS = [
  'name',
  'profilePicture',
  'completedCounter',
  'firstDayOfWeek',
  'webConfig',
  'myDayConfig',
  'myDaySuggestionFilters',
] as const;

export type UserDetailsUpdates = Partial<Pick<UserDetailsRecord, (typeof UPDATABLE_USER_DETAILS)[number]>>;
export type UserDetailsUpdateStatus = 'idle' | 'loading' | 'error';
type UpdateServer = (token: string, updates: UserDetailsUpdates) => Promise<unknown>;

interface Item {
  status: UserDetailsUpdateStatus;
  updates: UserDetailsUpdates;
  result: UserDetailsRecord;
}

/** Applies the updates. Returns the same object if no field changed. */
function createResult(details: UserDetailsRecord, updates: UserDetailsUpdates): UserDetailsRecord {
  return produce(details, (draft) => {
    for (const key of UPDATABLE_USER_DETAILS) {
      if (updates[key] !== undefined) UserDetailsRecord.set(draft, key, updates[key]);
    }
  });
}

function flattenQueueToItem(items: readonly Item[], base: UserDetailsRecord): Item | undefined {
  if (items.length < 2) return items[0];
  const updates: UserDetailsUpdates = {};
  for (const item of items) {
    for (const key of UPDATABLE_USER_DETAILS) {
      if (item.updates[key] !== undefined) Object.assign(updates, { [key]: item.updates[key] });
    }
  }
  return { status: 'idle', updates, result: createResult(base, updates) };
}

/**
 * Holds the user's details with local changes applied optimistically. Changes are sent one request at a time,
 * and changes made while a request is in flight are merged into the next request.
 */
export class AuthUserDetailsUpdateQueue {
  private _queue: Item[] = [];
  private readonly _changeEmitter = createSingleEventEmitter();
  private _currentUpdatePromise: Promise<void> | undefined;

  constructor(
    private _userDetails: UserDetailsRecord,
    private readonly _updateServer: UpdateServer,
  ) {}

  onChange(listener: () => void): () => void {
    return this._changeEmitter.on(listener);
  }

  getStatus(): UserDetailsUpdateStatus {
    if (this._queue.length === 0) return 'idle';
    return this._queue.some(({ status }) => status === 'error') ? 'error' : 'loading';
  }

  getUserDetails(): UserDetailsRecord {
    return this._queue.at(-1)?.result ?? this._userDetails;
  }

  /** Resolves when the service has accepted the change, and rejects if the request fails. */
  async update(token: string, updates: UserDetailsUpdates): Promise<void> {
    this._queue.push({ status: 'idle', updates, result: createResult(this.getUserDetails(), updates) });
    if (this._currentUpdatePromise) {
      this._mergeWaiting();
      this._emitChange();
      return this._currentUpdatePromise;
    }
    if (this.getStatus() === 'error') {
      const merged = flattenQueueToItem(this._queue, this._userDetails);
      this._queue = merged ? [merged] : [];
    }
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

  async retry(token: string): Promise<void> {
    if (this._queue.length > 0) await this.update(token, {});
  }

  merge(details: UserDetailsRecord): void {
    const merged = produce(this._userDetails, (draft) => UserDetailsRecord.merge(draft, details));
    if (merged === this._userDetails) return;
    this._userDetails = merged;
    this._emitChange();
  }

  destroy(): void {
    this._queue = [];
    this._changeEmitter.off();
  }

  private async _send(token: string): Promise<void> {
    for (let item = this._queue[0]; item; item = this._queue[0]) {
      item.status = 'loading';
      const base = this._userDetails;
      this._emitChange();
      try {
        await this._updateServer(token, item.updates);
      } catch (error) {
        item.status = 'error';
        throw error;
      }
      // If newer details arrived during the request, keep them and apply only this item's fields on top.
      this._userDetails =
        this._userDetails === base ? item.result : createResult(this._userDetails, item.updates);
      if (this._queue[0] === item) this._queue.shift();
    }
    this._emitChange();
  }

  /** Merges the queued items, so that at most one waits behind the item in flight. */
  private _mergeWaiting(): void {
    const [first, ...waiting] = this._queue;
    if (!first || waiting.length < 2 || waiting[0]?.status === 'loading') return;
    const merged = flattenQueueToItem(waiting, first.result);
    this._queue = merged ? [first, merged] : [first];
  }

  private _emitChange(): void {
    try {
      this._changeEmitter.emit();
    } catch (error) {
      this._queue = [];
      throw error;
    }
  }
}
