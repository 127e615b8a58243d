import { useMemo } from 'react';
import { cardDueDateFromString } from '../../../model/cards/cardDueDate';
import { CardStatus } from '../../../model/enums/CardStatus';
import { SectionStatus } from '../../../model/enums/SectionStatus';
import type { CardRecord } from '../../../model/records/CardRecord';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { createRecordsSelector } from '../store/createRecordsSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import { getMidnight } from '../tasks/localDates';

export interface MyCardsQuery {
  readonly showOverdue: boolean;
  readonly showChecked: boolean;
  readonly now: number;
}

const DETAILS = ['id'] as const;

/** Returns the cards assigned to the user, by ID. */
export function useSyncCardAssignedToMe(query: MyCardsQuery): ReadonlyMap<string, CardRecord> {
  return useMyCards(query, null);
}

/**
 * Returns the cards assigned to the user that are due by the end of the seventh day, counting today. A card
 * without a time is due at midnight, so including the bound would add all such cards of the eighth day.
 */
export function useSyncCardsInNextSevenDays(query: MyCardsQuery): ReadonlyMap<string, CardRecord> {
  return useMyCards(query, getMidnight(query.now, 7));
}

function useMyCards({ showOverdue, showChecked, now }: MyCardsQuery, end: number | null) {
  const userId = useAuthUserDetailsSelector(DETAILS)?.id ?? '';
  const start = showOverdue ? -Infinity : getMidnight(now, 0);
  const selector = useMemo(() => {
    const matches = ({ status, owners, isChecked, dueDate }: CardRecord) => {
      if (status !== CardStatus.ACTIVE || !owners?.includes(userId) || (isChecked && !showChecked))
        return false;
      if (!dueDate) return end === null;
      const due = cardDueDateFromString(dueDate).date;
      return due >= start && due < (end ?? Infinity);
    };
    return createRecordsSelector({
      kind: 'card',
      // The cards of an archived section stay in the store until the next sync, but no view shows them.
      createPredicate: (store) => (card) =>
        matches(card) && store.section.get(card.sectionId)?.status === SectionStatus.ACTIVE,
      isPredicateStale: (changes) => changes.section.size > 0,
    });
  }, [start, end, showChecked, userId]);
  return useSyncStoreSubscription(selector).records;
}
