import { type Atom, atom } from 'jotai';
import { selectAtom } from 'jotai/utils';
import { atomFamily } from 'jotai-family';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import { EMPTY } from '../../../base/EMPTY';
import type { RecordCollection } from './cacheTaxonomy';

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

export function toDictionary<Record extends { readonly id: string }>(
  records: readonly Record[],
): ReadonlyMap<string, Record> {
  return new Map(records.map((record) => [record.id, record]));
}
