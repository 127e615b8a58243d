import { mapKinds } from './mapKinds';
import type { StoreKind, StoreRecord } from './StoreRecords';

/** An index of the dirty records, so that an edit doesn't have to scan the whole store. */
export class DirtyIds {
  private readonly _ids = mapKinds(() => new Set<string>());
  /** Each record's insertion order, so that dirty IDs can be returned in the order of the store's maps. */
  private readonly _order = mapKinds(() => new Map<string, number>());
  private _lastOrder = 0;

  track(kind: StoreKind, { id, dirty }: StoreRecord): void {
    if (!this._order[kind].has(id)) this._order[kind].set(id, ++this._lastOrder);
    if (dirty === 1) this._ids[kind].add(id);
    else this._ids[kind].delete(id);
  }

  forget(kind: StoreKind, id: string): void {
    this._ids[kind].delete(id);
    this._order[kind].delete(id);
  }

  clear(): void {
    for (const ids of Object.values(this._ids)) ids.clear();
    for (const order of Object.values(this._order)) order.clear();
  }

  hasAny(): boolean {
    return Object.values(this._ids).some((ids) => ids.size > 0);
  }

  of(kind: StoreKind): Set<string> {
    const order = this._order[kind];
    const orderOf = (id: string): number => order.get(id) ?? 0;
    return new Set([...this._ids[kind]].sort((a, b) => orderOf(a) - orderOf(b)));
  }
}
