import type { PerKind } from '../../../model/store/StoreRecords';
import type { UnsyncedRecord } from '../LocalEdits';

/** The ids of records that were written or removed. */
export type ChangedIds = PerKind<Iterable<string>>;

/** Keeps the store between two runs of the application. Nothing here throws: without a disk, the service sends all. */
export interface LocalDatabaseAdapter {
  /** Fills the store with what was kept. Of another session than the present one, only what is unsent stays on disk. */
  load(): void;
  /** Records that the next `save` writes. */
  add(changed: ChangedIds): void;
  /** Writes them as they are now, together with the store's counters. */
  save(): void;
  /** Before the store is emptied: of all on disk only what is unsent stays, until the same user is back. */
  stashUnsynced(): void;
  /** They leave their place on disk with the next `save`, which must find them in the store. */
  takeStashed(userId: string): UnsyncedRecord[];
  disablePersistenceUntilReload(): void;
  close(): void;
}
