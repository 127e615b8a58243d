import type { StoreKind, StoreRecords } from './StoreRecords';

/** Changes made here that no answer can contain yet, beyond what the stamps of the records tell. */
export interface UnsentChanges {
  /** Writes them back into a record that the service sent, and marks it as changed. */
  putBack<K extends StoreKind>(kind: K, sent: StoreRecords[K]): void;
  /** Whether the service has yet to hear of the record or of a change of it: it then stays until that was sent. */
  mustStay(kind: StoreKind, id: string): boolean;
}
