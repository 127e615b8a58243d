import { useCallback } from 'react';
import { CardStatus } from '../../../model/enums/CardStatus';
import type { CardRecord } from '../../../model/records/CardRecord';
import { useSyncContext } from '../store/SyncContext';

/**
 * Returns what a list shows in the place of a card whose checkbox was clicked, even if a filter hides it now. The list
 * of a section no longer shows a card that has left the section, for example because of an automation.
 */
export function useFindTickedCard(
  sectionId?: string,
): (before: Pick<CardRecord, 'id'>) => CardRecord | undefined {
  const { read } = useSyncContext();
  return useCallback(
    ({ id }) => {
      const card = read().card.get(id);
      const isInList = sectionId === undefined || card?.sectionId === sectionId;
      return card?.status === CardStatus.ACTIVE && isInList ? card : undefined;
    },
    [read, sectionId],
  );
}
