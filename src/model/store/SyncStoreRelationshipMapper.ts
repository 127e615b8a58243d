import type { StoreKind, StoreRecords } from './StoreRecords';

/** Says which children an index lists, and under which parent. */
export interface SyncStoreRelationshipMapper<K extends StoreKind = StoreKind> {
  /** The kind of the children. */
  readonly model: K;
  /** The parent's id. Without a value the child is not listed; null is a parent like any other. */
  getRelationshipId(child: StoreRecords[K]): string | null | undefined;
  hasRelationship(child: StoreRecords[K]): boolean;
  isRelationshipDeleted(child: StoreRecords[K]): boolean;
}

export function createRelationships<K extends StoreKind>(
  mapper: Omit<SyncStoreRelationshipMapper<K>, 'isRelationshipDeleted'>,
): SyncStoreRelationshipMapper<K> {
  return { ...mapper, isRelationshipDeleted: (child) => !mapper.hasRelationship(child) };
}
