import { type Atom, atom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { mapKinds } from '../../../model/store/mapKinds';
import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import { SharedRecords } from './SharedRecords';
import { getRecordVersionAtom, kindVersionAtoms, storeClientAtom } from './storeAtoms';

export interface RecordCollection<Record> {
  readonly list: readonly Record[];
  readonly dictionary: ReadonlyMap<string, Record>;
}

interface KindAtoms<K extends StoreKind> {
  readonly name: K;
  /**
   * One record, or null if it doesn't exist. Includes archived and deleted records that are not yet synced.
   */
  byId(id: string | null): Atom<StoreRecords[K] | null>;
  /** The IDs of the records in `all`. */
  readonly ids: Atom<readonly string[]>;
  /** All records that are neither archived nor deleted. */
  readonly all: Atom<RecordCollection<StoreRecords[K]>>;
}

const NO_RECORDS = SharedRecords.from<never>([]);

const noRecordAtom = atom(null);

function createKindAtoms<K extends StoreKind>(name: K): KindAtoms<K> {
  const recordsAtom = atom((get) => {
    get(kindVersionAtoms[name]);
    return get(storeClientAtom)?.getVisibleRecords(name) ?? NO_RECORDS;
  });
  const byId = atomFamily((id: string) =>
    atom((get): StoreRecords[K] | null => {
      get(getRecordVersionAtom(name, id));
      const records = get(storeClientAtom)?.read()[name] as ReadonlyMap<string, StoreRecords[K]> | undefined;
      return records?.get(id) ?? null;
    }),
  );
  return {
    name,
    byId: (id) => (id === null ? noRecordAtom : byId(id)),
    ids: atom((get) => get(recordsAtom).list.map(({ id }) => id)),
    all: atom((get) => {
      const records = get(recordsAtom);
      return { list: records.list, dictionary: records };
    }),
  };
}

/**
 * The base atoms for each kind of record. Atom selectors built on them, such as `cardSelectors`, are the
 * default way to read children and derived lists: their results are shared between components. To read one
 * record in a component, use `useSyncQueryModelById`. If recomputing over a whole kind on every edit is too
 * slow, use `useSyncStoreSubscription`.
 */
export const cacheTaxonomy = mapKinds<{ readonly [K in StoreKind]: KindAtoms<K> }>(createKindAtoms);
