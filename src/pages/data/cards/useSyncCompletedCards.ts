import { useMemo } from 'react';
import { CardStatus } from '../../../model/enums/CardStatus';
import { SectionStatus } from '../../../model/enums/SectionStatus';
import type { CardRecord } from '../../../model/records/CardRecord';
import { createRecordsSelector } from '../store/createRecordsSelector';
import { getChildren } from '../store/getChildren';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

/** Returns the checked cards in the active sections of a board, by ID. */
export function useSyncCompletedCards(boardId: string): ReadonlyMap<string, CardRecord> {
  const selector = useMemo(
    () =>
      createRecordsSelector({
        kind: 'card',
        createPredicate(store) {
          const sectionIds = new Set(
            getChildren(store.boardsSectionIds, boardId, store.section)
              .filter(({ status }) => status === SectionStatus.ACTIVE)
              .map(({ id }) => id),
          );
          return ({ isChecked, status, sectionId }) =>
            !!isChecked && status === CardStatus.ACTIVE && sectionIds.has(sectionId);
        },
        isPredicateStale: (changes) => changes.section.size > 0,
      }),
    [boardId],
  );
  return useSyncStoreSubscription(selector).records;
}
