import { isEqual, union } from 'es-toolkit';
import { useStore } from 'jotai';
import { type CardDateValue, cardRecordDueDateToString } from '../../../model/cards/cardDueDate';
import { CardStatus } from '../../../model/enums/CardStatus';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { moveToDay } from '../cards/correctCardDates';
import { useRescheduleCards } from '../cards/useRescheduleCards';
import { useSyncMoveCards } from '../cards/useSyncMoveCards';
import { useSyncUpdateCards } from '../cards/useSyncUpdateCards';
import { ignoreAbortedByUser, useUpdateCardsIsChecked } from '../cards/useUpdateCardsIsChecked';
import { everySelectedIsDoneAtom, isMultiselectionAtom, selectedCardsAtom } from './cardSelectionAtoms';
import { getSharedDate } from './sharedCardValues';

export interface DateRange {
  readonly startDate: CardDateValue | null;
  readonly dueDate: CardDateValue | null;
}

/** Returns the operations that change all selected cards at once. They read the selection when called. */
export function useSelectedCardsOperations() {
  const atoms = useStore();
  const analytics = useAnalytics();
  const updateCards = useSyncUpdateCards();
  const rescheduleCards = useRescheduleCards();
  const moveCards = useSyncMoveCards();
  const updateIsChecked = useUpdateCardsIsChecked();
  const getCards = () => atoms.get(selectedCardsAtom);
  const getIds = () => getCards().map(({ id }) => id);

  const track = (field: 'section' | 'tags' | 'owners') => {
    const ids = getIds();
    if (ids.length > 0) analytics?.track(`batch_changed_${field}_for_card`, { extra_double1: ids.length });
    for (const id of ids) {
      analytics?.track(`changed_${field}_for_card_from_dialog`, {
        extra_str1: id,
        extra_str3: 'multiselection',
      });
    }
  };
  /** Every card gets `sharedIds`, and keeps those of `partialIds` that it already has. */
  const updateIds = (key: 'tags' | 'owners', sharedIds: Iterable<string>, partialIds: Iterable<string>) => {
    track(key);
    const [shared, partial] = [[...sharedIds], new Set(partialIds)];
    updateCards(
      getCards().flatMap((card) => {
        const own = card[key] ?? [];
        const value = union(
          shared,
          own.filter((id) => partial.has(id)),
        );
        return isEqual(value, own) ? [] : { id: card.id, key, value };
      }),
    );
  };

  return {
    updateSection(sectionId: string): void {
      track('section');
      moveCards(getIds(), sectionId);
    },
    updateTags: (shared: Iterable<string>, partial: Iterable<string>) => updateIds('tags', shared, partial),
    updateOwners: (shared: Iterable<string>, partial: Iterable<string>) =>
      updateIds('owners', shared, partial),
    updateDueDate({ startDate, dueDate }: DateRange): void {
      const cards = getCards();
      // The picker shows no start date if the cards' start dates differ, and no time if their times differ. That must
      // not erase them.
      const isStartUntouched = !!dueDate && isEqual(startDate, getSharedDate(cards, 'startDate'));
      const isTimeUntouched = !dueDate?.hasTime && !getSharedDate(cards, 'dueDate')?.hasTime;
      const toText = (date: CardDateValue | null) => date && cardRecordDueDateToString(date);
      rescheduleCards(
        cards.flatMap(({ id, dueDate: old }) => [
          ...(isStartUntouched ? [] : [{ id, key: 'startDate', value: toText(startDate) } as const]),
          {
            id,
            key: 'dueDate',
            value: dueDate && isTimeUntouched ? moveToDay(old, dueDate.date) : toText(dueDate),
          } as const,
        ]),
      );
    },
    toggleDone: () =>
      updateIsChecked(getIds(), !atoms.get(everySelectedIsDoneAtom)).catch(ignoreAbortedByUser),
    /** Also ends the selection mode. */
    archive(): void {
      const ids = getIds();
      updateCards(ids.map((id) => ({ id, key: 'status', value: CardStatus.ARCHIVED })));
      if (ids.length > 0) atoms.set(isMultiselectionAtom, false);
    },
  };
}
