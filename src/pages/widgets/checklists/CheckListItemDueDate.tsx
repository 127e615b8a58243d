/*
 * Connects a checklist item's due date to date pickers: the stored string is parsed for display,
 * and a chosen date is turned back into a string before it is saved. The indicator in the row and
 * the modal of the item menu share one hook, so both read and save the date in the same way.
 */
import {
  type CardDateValue,
  cardDueDateFromString,
  cardRecordDueDateToString,
} from '../../../model/cards/cardDueDate';
import { useSyncUpdateChecklistItems } from '../../data/checklists/useSyncUpdateChecklistItems';
import { useNow2 } from '../../kit/hooks/useNow2';
import { CardIndicatorDueDate } from '../cards/indicators/CardIndicatorDueDate';

interface CheckListItemDueDateProps {
  id: string;
  cardId: string;
  dueDate: string;
  disabled: boolean;
}

/** Returns the props of a date picker for a checklist item, which has only a due date. */
export function useCheckListItemDate(id: string, dueDate: string | null) {
  const updateItems = useSyncUpdateChecklistItems();
  return {
    now: useNow2(),
    startDate: null,
    dueDate: dueDate ? cardDueDateFromString(dueDate) : null,
    allowRecurrenceConfig: false,
    // A null date passes through `&&` unchanged, so clearing the date saves null.
    onChange: (dates: { dueDate: CardDateValue | null }) =>
      updateItems([{ id, key: 'dueDate', value: dates.dueDate && cardRecordDueDateToString(dates.dueDate) }]),
  };
}

export function CheckListItemDueDate({ id, cardId, dueDate, disabled }: CheckListItemDueDateProps) {
  return (
    <CardIndicatorDueDate {...useCheckListItemDate(id, dueDate)} cardId={cardId} isEditable={!disabled} />
  );
}
