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

interface KindCells<K extends StoreKind> {
  readonly name: K;
  /** One record, also when it is archived or deleted and only waits to be sent; null when there is none. */
  byId(id: string | null): Atom<StoreRecords[K] | null>;
  /** The ids of those in `all`. */
  readonly ids: Atom<readonly string[]>;
  /** All that are neither archived nor deleted. */
  readonly all: Atom<RecordCollection<StoreRecords[K]>>;
}

const NO_RECORDS = SharedRecords.from<never>([]);

const noRecordAtom = atom(null);

function createKindCells<K extends StoreKind>(name: K): KindCells<K> {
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

/** The records as cells of the page's state, by kind. */
export const cacheTaxonomy = mapKinds(createKindCells) as unknown as {
  readonly [K in StoreKind]: KindCells<K>;
};
