import { useCallback } from 'react';
import { CardStatus } from '../../../model/enums/CardStatus';
import type { CardRecord } from '../../../model/records/CardRecord';
import { useSyncContext } from '../store/SyncContext';

/** Returns what a list shows in the place of a card whose checkbox was clicked, even if a filter hides it now. */
export function useFindTickedCard(): (before: Pick<CardRecord, 'id'>) => CardRecord | undefined {
  const { read } = useSyncContext();
  return useCallback(
    ({ id }) => {
      const card = read().card.get(id);
      return card?.status === CardStatus.ACTIVE ? card : undefined;
    },
    [read],
  );
}
