import { useMemo } from 'react';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { SectionRecord } from '../../../model/records/SectionRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { type SyncStoreSelector, useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import { type CardFilter, getSectionCards } from './getSectionCards';

interface BoardCards {
  readonly bySection: ReadonlyMap<string, readonly CardRecord[]>;
  readonly sectionIds: ReadonlyMap<string, string>;
  readonly list: readonly CardRecord[];
}

/**
 * Returns the cards of the sections in one list: section by section, and within each sorted by position. An edit
 * recomputes only the sections that it touches. Both arguments must have a stable identity.
 */
export function useSyncBoardCards(
  sections: readonly SectionRecord[],
  filter?: CardFilter,
): readonly CardRecord[] {
  return useSyncStoreSubscription(useMemo(() => createSelector(sections, filter), [sections, filter])).list;
}

function createSelector(sections: readonly SectionRecord[], filter: CardFilter | undefined) {
  const collect = (bySection: BoardCards['bySection']): BoardCards => {
    const list = [...bySection.values()].flat();
    return { bySection, list, sectionIds: new Map(list.map(({ id, sectionId }) => [id, sectionId])) };
  };
  const getValue = (store: SyncStoreSnapshot) =>
    collect(new Map(sections.map(({ id }) => [id, getSectionCards(store, id, filter)])));
  const selector: SyncStoreSelector<BoardCards> = {
    getValue,
    getUpdatedValue(previous, { changes, store }) {
      const touched = new Set(
        [...changes.card].flatMap(([id, card]) => [card?.sectionId, previous.sectionIds.get(id)]),
      );
      const updated = [...previous.bySection].flatMap(([id, cards]) => {
        if (!touched.has(id)) return [];
        const next = getSectionCards(store, id, filter);
        return areArraysShallowEqual(cards, next) ? [] : [[id, next] as const];
      });
      // Setting an existing key keeps the order of the sections.
      return updated.length === 0 ? previous : collect(new Map([...previous.bySection, ...updated]));
    },
  };
  return selector;
}
