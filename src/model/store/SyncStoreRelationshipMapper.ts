import type { StoreKind, StoreRecords } from './StoreRecords';

/** Defines a parent-to-children index: which records it lists, and under which parent. */
export interface SyncStoreRelationshipMapper<K extends StoreKind = StoreKind> {
  /** The kind of the children. */
  readonly model: K;
  /** Returns the parent's ID. A child is not indexed for undefined, but null is a valid key. */
  getRelationshipId(child: StoreRecords[K]): string | null | undefined;
  hasRelationship(child: StoreRecords[K]): boolean;
  isRelationshipDeleted(child: StoreRecords[K]): boolean;
}

export function createRelationships<K extends StoreKind>(
  mapper: Omit<SyncStoreRelationshipMapper<K>, 'isRelationshipDeleted'>,
): SyncStoreRelationshipMapper<K> {
  return { ...mapper, isRelationshipDeleted: (child) => !mapper.hasRelationship(child) };
}
