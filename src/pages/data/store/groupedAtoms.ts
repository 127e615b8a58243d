import { type Atom, atom } from 'jotai';
import { selectAtom } from 'jotai/utils';
import { atomFamily } from 'jotai-family';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import { EMPTY } from '../../../base/EMPTY';
import type { RecordCollection } from './cacheTaxonomy';

export interface GroupedRecords<Record> {
  /** The children of each parent. */
  readonly allMap: ReadonlyMap<string, readonly Record[]>;
  /** All of them by their own ids. */
  readonly groupedMap: ReadonlyMap<string, Record>;
}

/** Sorts the records of a kind under their parents, in one pass for all of them. */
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

/** The children of one parent: the same list while only those of others change. */
export function createChildrenFamily<Record>(grouped: Atom<GroupedRecords<Record>>) {
  return atomFamily((parentId: string | null | undefined) =>
    createListAtom((get) => (parentId == null ? EMPTY : (get(grouped).allMap.get(parentId) ?? EMPTY))),
  );
}

/** A list that stays the same object while it holds the same items. */
export function createListAtom<Item>(read: (get: <Value>(cell: Atom<Value>) => Value) => readonly Item[]) {
  return selectAtom(atom(read), (list) => list, areArraysShallowEqual);
}

export function toDictionary<Record extends { readonly id: string }>(
  records: readonly Record[],
): ReadonlyMap<string, Record> {
  return new Map(records.map((record) => [record.id, record]));
}
