import { type Atom, atom } from 'jotai';
import { selectAtom } from 'jotai/utils';
import { atomFamily } from 'jotai-family';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import { EMPTY } from '../../../base/EMPTY';
import type { StoreKind } from '../../../model/store/StoreRecords';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { RecordCollection } from './cacheTaxonomy';
import { kindVersionAtoms, storeClientAtom } from './storeAtoms';

export interface GroupedRecords<Record> {
  /** The records grouped by parent ID. */
  readonly allMap: ReadonlyMap<string, readonly Record[]>;
  /** All records by their own ID. Despite the name, this map is not grouped. */
  readonly groupedMap: ReadonlyMap<string, Record>;
}

/** Creates an atom that groups the records of a kind by parent, in a single pass for all parents. */
export function createGroupedAtom<Record>(
  all: Atom<RecordCollection<Record>>,
  getParentId: (record: Record) => string,
  compare?: (a: Record, b: Record) => number,
): Atom<GroupedRecords<Record>> {
  return atom((get) => {
    const { list, dictionary } = get(all);
    const allMap = new Map<string, Record[]>();
    for (const record of list) {
      const parentId = getParentId(record);
      const siblings = allMap.get(parentId);
      if (siblings) siblings.push(record);
      else allMap.set(parentId, [record]);
    }
    if (compare) for (const children of allMap.values()) children.sort(compare);
    return { allMap, groupedMap: dictionary };
  });
}

/**
 * Creates an atom family of each parent's children. A list keeps its identity when only the children of other
 * parents change.
 */
export function createChildrenFamily<Record>(grouped: Atom<GroupedRecords<Record>>) {
  return atomFamily((parentId: string | null | undefined) =>
    createListAtom((get) => (parentId == null ? EMPTY : (get(grouped).allMap.get(parentId) ?? EMPTY))),
  );
}

/** Creates a derived atom whose array keeps its identity while its items are unchanged. */
export function createListAtom<Item>(read: (get: <Value>(source: Atom<Value>) => Value) => readonly Item[]) {
  return selectAtom(atom(read), (list) => list, areArraysShallowEqual);
}

/**
 * Creates an atom that derives a value from the store's indexes, so that its cost needn't grow with the store. It
 * is recomputed when a record of one of `kinds` changes. The store is null until the page has connected to it.
 */
export function createIndexAtom<Value>(
  kinds: readonly StoreKind[],
  getValue: (store: SyncStoreSnapshot | null) => Value,
  isSame: (a: Value, b: Value) => boolean,
): Atom<Value> {
  const source = atom((get) => {
    for (const kind of kinds) get(kindVersionAtoms[kind]);
    return getValue(get(storeClientAtom)?.read() ?? null);
  });
  return selectAtom(source, (value) => value, isSame);
}

export function toDictionary<Record extends { readonly id: string }>(
  records: readonly Record[],
): ReadonlyMap<string, Record> {
  return new Map(records.map((record) => [record.id, record]));
}
