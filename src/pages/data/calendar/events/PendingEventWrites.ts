import { parseJson } from '../../../../base/parseJson';
import { PENDING_EVENT_WRITES_USS_KEY } from '../../../../model/config/storageKeys';
import type { UserSessionValues } from '../../../auth/UserSessionStorageContext';
import type { EventOperations } from './EventOperations';

const WRITE_METHODS = [
  'create',
  'deleteCreated',
  'update',
  'updateSeries',
  'updateFollowing',
  'delete',
  'deleteSeries',
  'deleteFollowing',
  'move',
  'answer',
] as const;
type WriteMethod = (typeof WRITE_METHODS)[number];

/** A call of a method of `EventOperations`. Its arguments are plain data. */
export type EventWriteCall = {
  [M in WriteMethod]: readonly [method: M, ...parameters: Parameters<EventOperations[M]>];
}[WriteMethod];

export interface PendingEventWrite {
  readonly id: string;
  /** The ID of the account's `CalendarProviderRecord`. */
  readonly accountId: string;
  /** When the user made the change, in epoch milliseconds. */
  readonly createdAt: number;
  readonly call: EventWriteCall;
  /** See `WriteProgress`. */
  readonly replaced?: string | undefined;
  /** When the last request that may have replaced the provider's copy was sent, in epoch milliseconds. */
  readonly sentAt?: number | undefined;
}

/** The password of a Zoom meeting must not be stored. Guests can also join with the link alone. */
const withoutPassword = (key: string, value: unknown) => (key === 'password' ? undefined : value);

/** The stored text may be damaged, and an entry that can't be resumed would fail at every start. */
function isWrite(value: unknown): value is PendingEventWrite {
  const { id, accountId, createdAt, call } = (value ?? {}) as Partial<
    Record<keyof PendingEventWrite, unknown>
  >;
  return (
    typeof id === 'string' &&
    typeof accountId === 'string' &&
    typeof createdAt === 'number' &&
    Array.isArray(call) &&
    WRITE_METHODS.includes(call[0]) &&
    typeof call[1] === 'object' &&
    call[1] !== null
  );
}

/**
 * The changes of events that are being written. They are stored on this computer, so that the next page can write
 * what a page that was closed or reloaded has left, or what was left at sign-out.
 */
export class PendingEventWrites {
  constructor(private readonly _storage: Pick<UserSessionValues, 'getString' | 'setString'>) {}

  list(): readonly PendingEventWrite[] {
    const writes = parseJson(this._storage.getString(PENDING_EVENT_WRITES_USS_KEY, '[]'));
    return Array.isArray(writes) ? writes.filter(isWrite) : [];
  }

  add(write: PendingEventWrite): void {
    this._store([...this.list(), write]);
  }

  /** Does nothing if the write was deleted meanwhile. */
  replace(write: PendingEventWrite): void {
    this._store(this.list().map((other) => (other.id === write.id ? write : other)));
  }

  delete({ id }: PendingEventWrite): void {
    const writes = this.list();
    const others = writes.filter((write) => write.id !== id);
    if (others.length < writes.length) this._store(others);
  }

  private _store(writes: readonly PendingEventWrite[]): void {
    this._storage.setString(PENDING_EVENT_WRITES_USS_KEY, JSON.stringify(writes, withoutPassword));
  }
}
