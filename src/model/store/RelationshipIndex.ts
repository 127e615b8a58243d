/*
 * Keeps a map from parent ID to child IDs in step with the records of one kind. The relationship
 * decides which parent a child has and whether it is listed, and `follow` moves the child's ID
 * when that outcome changes. A parent whose last child leaves loses its map entry.
 */
import type { StoreKind, StoreRecords } from './StoreRecords';
import type { SyncStoreRelationship } from './SYNC_STORE_RELATIONSHIPS';

/** The children of each parent, by id. */
export class RelationshipIndex<K extends StoreKind> {
  readonly idsByParent = new Map<string, Set<string>>();

  constructor(private readonly _relationship: SyncStoreRelationship<K>) {}

  /** Follows a child from its earlier version, if any, to the new one, or to its absence. */
  follow(earlier: StoreRecords[K] | undefined, next: StoreRecords[K] | undefined): void {
    const { getParentId, isListed } = this._relationship;
    // `undefined` means that the child isn't listed, whereas a null parent is still used as a key.
    const before = earlier && isListed(earlier) ? getParentId(earlier) : undefined;
    const after = next && isListed(next) ? getParentId(next) : undefined;
    if (before === after) return;
    if (earlier && before !== undefined) this._remove(before, earlier.id);
    if (next && after !== undefined) this._add(after, next.id);
  }

  private _add(parentId: string | null, id: string): void {
    const key = parentId as string;
    const ids = this.idsByParent.get(key);
    if (!ids) this.idsByParent.set(key, new Set([id]));
    else if (this._relationship.isCopyOnWrite) this.idsByParent.set(key, new Set(ids).add(id));
    else ids.add(id);
  }

  private _remove(parentId: string | null, id: string): void {
    const key = parentId as string;
    const ids = this.idsByParent.get(key);
    if (!ids?.has(id)) return;
    // With copy-on-write, a set that a caller already holds keeps its contents.
    const rest = this._relationship.isCopyOnWrite ? new Set(ids) : ids;
    rest.delete(id);
    if (rest.size === 0) this.idsByParent.delete(key);
    else this.idsByParent.set(key, rest);
  }
}
