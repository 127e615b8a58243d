import type { PerKind } from '../../model/store/StoreRecords';
import type { UnsentRecord } from './LocalEdits';

/** The ids of records that were written or removed. */
export type ChangedIds = PerKind<Iterable<string>>;

/** Keeps the store between two runs of the application. Nothing here throws: without a disk, the service sends all. */
export interface LocalDatabaseAdapter {
  /** Fills the store with what was kept. Signed out, only what is unsent stays on disk. */
  load(isLoggedIn: boolean): void;
  /** Records that the next `save` writes. */
  add(changed: ChangedIds): void;
  /** Writes them as they are now, together with the store's counters. */
  save(): void;
  /** Before the store is emptied: of all on disk only what is unsent stays, until the same user is back. */
  keepUnsent(): void;
  readUnsent(userId: string): UnsentRecord[];
  forgetUnsent(userId: string): void;
  disablePersistenceUntilReload(): void;
  close(): void;
}
