import { useCallback } from 'react';
import { confirmSeriesEnd } from '../reminders/confirmSeriesEnd';
import { useSyncContext } from '../store/SyncContext';
import type { RecordEdit } from '../updates/RecordEdit';
import { useSyncUpdateCards } from './useSyncUpdateCards';

/**
 * Writes new dates that don't come from the date picker of a single card. That shows the repeat rule, but elsewhere the
 * user must confirm that a card without a due date stops repeating.
 */
export function useRescheduleCards(): (updates: readonly RecordEdit<'card'>[]) => Promise<void> {
  const { read } = useSyncContext();
  const updateCards = useSyncUpdateCards();
  return useCallback(
    async (updates) => {
      const isEndingSeries = updates.some(
        ({ id, key, value }) => key === 'dueDate' && !value && read().card.get(id)?.recurrence,
      );
      if (isEndingSeries && !(await confirmSeriesEnd('noDueDate'))) return;
      updateCards(updates);
    },
    [read, updateCards],
  );
}
