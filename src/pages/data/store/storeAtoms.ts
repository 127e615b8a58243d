import { atom, type PrimitiveAtom } from 'jotai';
import { mapKinds } from '../../../model/store/mapKinds';
import type { StoreKind } from '../../../model/store/StoreRecords';
import type { StoreClient } from './StoreClient';
import type { AnyUpdateEvent } from './SyncChanges';

/**
 * The client that the record atoms read from; null until `SyncPageStateWithStore` has rendered. The client
 * itself never changes, so each record atom also reads the version atom of its record or kind, and is
 * recomputed only when that version increases.
 */
export const storeClientAtom = atom<StoreClient | null>(null);

/** For each kind, a version that increases whenever any record of that kind changes. */
export const kindVersionAtoms = mapKinds(() => atom(0));

const recordVersionAtoms = mapKinds(() => new Map<string, PrimitiveAtom<number>>());

/** Returns a version atom that increases whenever the given record changes. */
export function getRecordVersionAtom(kind: StoreKind, id: string): PrimitiveAtom<number> {
  const atoms = recordVersionAtoms[kind];
  let versionAtom = atoms.get(id);
  if (!versionAtom) {
    versionAtom = atom(0);
    atoms.set(id, versionAtom);
  }
  return versionAtom;
}

const increment = (version: number) => version + 1;

/** Increases the versions of the kinds and records that a store event changed. */
export const applyStoreEventAtom = atom(null, (_get, set, { changes, config }: AnyUpdateEvent) => {
  for (const [kind, records] of Object.entries(changes) as [
    StoreKind,
    AnyUpdateEvent['changes'][StoreKind],
  ][]) {
    if (config.shouldReset) {
      set(kindVersionAtoms[kind], increment);
      for (const versionAtom of recordVersionAtoms[kind].values()) set(versionAtom, increment);
    } else if (records.size > 0) {
      set(kindVersionAtoms[kind], increment);
      for (const id of records.keys()) {
        const versionAtom = recordVersionAtoms[kind].get(id);
        if (versionAtom) set(versionAtom, increment);
      }
    }
  }
});

interface FirstSnapshot {
  readonly promise: Promise<void>;
  readonly resolve: () => void;
}

/** Holds a promise that resolves once the record atoms are connected to the store. */
export const firstSnapshotAtom = atom((): FirstSnapshot => {
  let resolve = () => {};
  const promise = new Promise<void>((settle) => {
    resolve = settle;
  });
  return { promise, resolve };
});
