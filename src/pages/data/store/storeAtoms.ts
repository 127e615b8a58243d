import { atom, type PrimitiveAtom } from 'jotai';
import { mapKinds } from '../../../model/store/mapKinds';
import type { StoreKind } from '../../../model/store/StoreRecords';
import type { StoreClient } from './StoreClient';
import type { AnyUpdateEvent } from './SyncChanges';

/**
 * What the cells of the records read; null until the store has been taken over.
 * A cell also reads the count of the record or the kind that it shows, and so is computed again for their sake only.
 */
export const storeClientAtom = atom<StoreClient | null>(null);

/** Raised with each change of any record of the kind. */
export const kindVersionAtoms = mapKinds(() => atom(0));

const recordVersionAtoms = mapKinds(() => new Map<string, PrimitiveAtom<number>>());

/** Raised with each change of one record. */
export function getRecordVersionAtom(kind: StoreKind, id: string): PrimitiveAtom<number> {
  const cells = recordVersionAtoms[kind];
  let cell = cells.get(id);
  if (!cell) {
    cell = atom(0);
    cells.set(id, cell);
  }
  return cell;
}

const raise = (count: number) => count + 1;

/** Lets the cells follow an event. */
export const applyStoreEventAtom = atom(null, (_get, set, { changes, config }: AnyUpdateEvent) => {
  for (const [kind, records] of Object.entries(changes) as [
    StoreKind,
    AnyUpdateEvent['changes'][StoreKind],
  ][]) {
    if (config.shouldReset) {
      set(kindVersionAtoms[kind], raise);
      for (const cell of recordVersionAtoms[kind].values()) set(cell, raise);
    } else if (records.size > 0) {
      set(kindVersionAtoms[kind], raise);
      for (const id of records.keys()) {
        const cell = recordVersionAtoms[kind].get(id);
        if (cell) set(cell, raise);
      }
    }
  }
});

interface FirstSnapshot {
  readonly promise: Promise<void>;
  readonly resolve: () => void;
}

/** Resolved as soon as the cells hold the records. */
export const firstSnapshotAtom = atom((): FirstSnapshot => {
  let resolve = () => {};
  const promise = new Promise<void>((settle) => {
    resolve = settle;
  });
  return { promise, resolve };
});
