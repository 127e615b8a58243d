import { useMemo } from 'react';
import { cardDueDateFromString } from '../../../model/cards/cardDueDate';
import { CardStatus } from '../../../model/enums/CardStatus';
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

/** Returns the cards assigned to the user that are due within the next seven days, by ID. */
export function useSyncCardsInNextSevenDays(query: MyCardsQuery): ReadonlyMap<string, CardRecord> {
  return useMyCards(query, getMidnight(query.now, 7));
}

function useMyCards({ showOverdue, showChecked, now }: MyCardsQuery, latest: number | null) {
  const userId = useAuthUserDetailsSelector(DETAILS)?.id ?? '';
  const earliest = showOverdue ? -Infinity : getMidnight(now, 0);
  const selector = useMemo(() => {
    const predicate = ({ status, owners, isChecked, dueDate }: CardRecord) => {
      if (status !== CardStatus.ACTIVE || !owners?.includes(userId) || (isChecked && !showChecked))
        return false;
      if (!dueDate) return latest === null;
      const due = cardDueDateFromString(dueDate).date;
      return due >= earliest && due <= (latest ?? Infinity);
    };
    return createRecordsSelector({ kind: 'card', createPredicate: () => predicate });
  }, [earliest, latest, showChecked, userId]);
  return useSyncStoreSubscription(selector).records;
}
