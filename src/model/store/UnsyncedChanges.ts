import type { StoreKind, StoreRecords } from './StoreRecords';

/** Changes made here that no answer can contain yet, beyond what the stamps of the records tell. */
export interface UnsyncedChanges {
  /** Writes them back into a record that the service sent, and marks it as changed. */
  reapply<K extends StoreKind>(kind: K, remote: StoreRecords[K]): void;
  /** Whether the service has yet to hear of the record or of a change of it: it then stays until that was sent. */
  mustKeep(kind: StoreKind, id: string): boolean;
}
