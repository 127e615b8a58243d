import { useMemo } from 'react';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { type SyncStoreSelector, useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import { type CardFilter, getSectionCards } from './getSectionCards';

interface Value {
  readonly ids: ReadonlyMap<string, readonly string[]>;
  readonly sectionIds: ReadonlyMap<string, string>;
}

/**
 * Returns the IDs of `getSectionCards` for each of the sections. It re-renders only when cards come, go or change
 * their order. `sectionIds` and `filter` must have a stable identity.
 */
export function useSyncCardIdsBySection(
  sectionIds: readonly string[],
  filter?: CardFilter,
): ReadonlyMap<string, readonly string[]> {
  const selector = useMemo(() => createSelector(sectionIds, filter), [sectionIds, filter]);
  return useSyncStoreSubscription(selector).ids;
}

function createSelector(sectionIds: readonly string[], filter: CardFilter | undefined) {
  const getIds = (store: SyncStoreSnapshot, sectionId: string) =>
    getSectionCards(store, sectionId, filter).map(({ id }) => id);
  const index = (ids: Value['ids']): Value => ({
    ids,
    sectionIds: new Map([...ids].flatMap(([sectionId, list]) => list.map((id) => [id, sectionId]))),
  });
  const selector: SyncStoreSelector<Value> = {
    getValue: (store) => index(new Map(sectionIds.map((id) => [id, getIds(store, id)]))),
    getUpdatedValue(previous, { changes, store }) {
      const affected = new Set<string | undefined>();
      for (const [id, card] of changes.card) affected.add(previous.sectionIds.get(id)).add(card?.sectionId);
      const changed = [...affected].flatMap((sectionId) => {
        const list = sectionId === undefined ? undefined : previous.ids.get(sectionId);
        if (sectionId === undefined || !list) return [];
        const ids = getIds(store, sectionId);
        return areArraysShallowEqual(ids, list) ? [] : [[sectionId, ids] as const];
      });
      return changed.length === 0 ? previous : index(new Map([...previous.ids, ...changed]));
    },
  };
  return selector;
}
