import type { StoreKind, StoreRecords } from './StoreRecords';

/** The local edits that the response being merged cannot include yet. */
export interface UnsyncedChanges {
  /** Writes the edits into a record from the response, and marks the record as dirty if that changed it. */
  reapply<K extends StoreKind>(kind: K, remote: StoreRecords[K]): void;
  /** Whether the record has unsynced edits or is new, and so must not be removed until it has been pushed. */
  mustKeep(kind: StoreKind, id: string): boolean;
}
