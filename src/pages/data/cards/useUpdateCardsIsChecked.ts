import { useCallback } from 'react';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import { getCardChecklistItems } from '../checklists/getCardChecklistItems';
import { useSyncContext } from '../store/SyncContext';
import { confirmOpenSubItems } from './confirmOpenSubItems';
import { useSyncUpdateCardsChecked } from './useSyncUpdateCardsChecked';

class AbortedByUserError extends Error {
  constructor() {
    super('Aborted by user');
  }
}

/** A rejection handler for `useUpdateCardsIsChecked`. Rethrows everything but a declined confirmation. */
export function ignoreAbortedByUser(error: unknown): void {
  if (!(error instanceof AbortedByUserError)) throw error;
}

/**
 * Checks or unchecks cards. Checking a card with open checklist items requires confirmation, and the promise
 * rejects if the user declines.
 */
export function useUpdateCardsIsChecked(): (cardIds: Iterable<string>, checked: boolean) => Promise<void> {
  const { read } = useSyncContext();
  const updateChecked = useSyncUpdateCardsChecked();
  return useCallback(
    async (cardIds, checked) => {
      const ids = [...cardIds];
      const hasOpenItems = (id: string) =>
        getCardChecklistItems(read(), id).some(({ status }) => status === CardCheckListItemStatus.ACTIVE);
      if (checked && ids.some(hasOpenItems) && !(await confirmOpenSubItems())) throw new AbortedByUserError();
      updateChecked(ids, checked);
    },
    [read, updateChecked],
  );
}
