import type { StoreRecord } from './StoreRecords';
import type { SyncStoreRelationshipMapper } from './SyncStoreRelationshipMapper';

/** An index from a parent's ID to the IDs of its children. */
export interface RelationshipIndex {
  readonly idsByParent: Map<string | null, Set<string>>;
  readonly mapper: SyncStoreRelationshipMapper;
  /** If true, sets are replaced instead of mutated, so that readers can detect changes by identity. */
  readonly isCopyOnWrite: boolean;
}

/** Updates the index for a child that was added (no `previous`), changed, or deleted (no `next`). */
export function applySyncStoreRelationship(
  index: RelationshipIndex,
  previous: StoreRecord | undefined,
  next: StoreRecord | undefined,
): void {
  const before = findParentId(index, previous);
  if (before === findParentId(index, next)) return;
  if (previous && before !== undefined) deleteModelToRelationship(index, previous);
  if (next) addModelToRelationship(index, next);
}

export function addModelToRelationship(index: RelationshipIndex, child: StoreRecord): void {
  const { idsByParent, isCopyOnWrite } = index;
  const parentId = findParentId(index, child);
  if (parentId === undefined) return;
  const ids = idsByParent.get(parentId);
  if (ids && !isCopyOnWrite) ids.add(child.id);
  else if (!ids?.has(child.id)) idsByParent.set(parentId, new Set(ids).add(child.id));
}

export function deleteModelToRelationship(
  { idsByParent, mapper, isCopyOnWrite }: RelationshipIndex,
  child: StoreRecord,
): void {
  const parentId = mapper.getRelationshipId(child);
  if (parentId === undefined) return;
  const ids = idsByParent.get(parentId);
  if (!ids?.has(child.id)) return;
  const rest = isCopyOnWrite ? new Set(ids) : ids;
  rest.delete(child.id);
  if (rest.size === 0) idsByParent.delete(parentId);
  else idsByParent.set(parentId, rest);
}

/** Returns undefined if the child doesn't belong in the index. */
function findParentId(
  { mapper }: RelationshipIndex,
  child: StoreRecord | undefined,
): string | null | undefined {
  return !child || mapper.isRelationshipDeleted(child) ? undefined : mapper.getRelationshipId(child);
}
