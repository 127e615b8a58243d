import type { PerKind } from '../../../model/store/StoreRecords';
import type { UnsyncedRecord } from '../LocalEdits';

/** The IDs of records that were written or removed. */
export type ChangedIds = PerKind<Iterable<string>>;

/**
 * Persists the store between launches. No method throws: if the disk fails, the records are fetched from the
 * service instead.
 */
export interface LocalDatabaseAdapter {
  /**
   * Loads the saved records into the store. If they belong to a different session, stashes the unsynced ones
   * and deletes the rest instead.
   */
  load(): void;
  /** Like `load`, but the process can handle other events meanwhile. */
  loadInSlices(): Promise<void>;
  /** Marks records to be written by the next `save`. */
  add(changed: ChangedIds): void;
  /** Writes the current state of the marked records, together with the store's counters. */
  save(): void;
  /** Like `save`, but also tries again at once after a failure. */
  saveNow(): void;
  /**
   * Call before emptying the store. Deletes all saved records except the unsynced ones, which are stashed
   * until the same user signs in again.
   */
  stashUnsynced(): void;
  /**
   * Returns a user's stashed records. The caller must put them into the store before the next `save`, which
   * deletes the stash.
   */
  takeStashed(userId: string): UnsyncedRecord[];
  /** Deletes what `stashUnsynced` has kept of the last user, and returns that user's ID. */
  deleteLastStash(): string | undefined;
  disablePersistenceUntilReload(): void;
  close(): void;
}
