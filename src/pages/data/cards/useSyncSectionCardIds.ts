import { useMemo } from 'react';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { type SyncStoreSelector, useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import { type CardFilter, getSectionCards } from './getSectionCards';

/**
 * Returns the IDs of `getSectionCards`. It re-renders only when cards come, go or change their order, so each
 * card must subscribe to its own record. `filter` must have a stable identity.
 */
export function useSyncSectionCardIds(sectionId: string, filter?: CardFilter): readonly string[] {
  return useSyncStoreSubscription(useMemo(() => createSelector(sectionId, filter), [sectionId, filter])).list;
}

function createSelector(sectionId: string, filter: CardFilter | undefined) {
  const getValue = (store: SyncStoreSnapshot) => {
    const list = getSectionCards(store, sectionId, filter).map(({ id }) => id);
    return { list, set: new Set(list) };
  };
  const selector: SyncStoreSelector<ReturnType<typeof getValue>> = {
    getValue,
    getUpdatedValue(previous, { changes, store }) {
      const isAffected = [...changes.card].some(
        ([id, card]) => card?.sectionId === sectionId || previous.set.has(id),
      );
      if (!isAffected) return previous;
      const value = getValue(store);
      return areArraysShallowEqual(value.list, previous.list) ? previous : value;
    },
  };
  return selector;
}
