import {
  type CardDateValue,
  cardDueDateFromString,
  cardRecordDueDateToString,
} from '../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../model/records/CardRecord';
import { getMidnight } from '../tasks/localDates';
import type { RecordEdit } from '../updates/RecordEdit';

/** Returns the edits that set a card's due date. The start date stays, unless it would be on a later day. */
export function getDueDateEdits(
  { id, startDate }: Pick<CardRecord, 'id' | 'startDate'>,
  dueDate: CardDateValue | null,
): RecordEdit<'card'>[] {
  const edit = { id, key: 'dueDate', value: dueDate && cardRecordDueDateToString(dueDate) } as const;
  const isStartTooLate =
    dueDate && startDate && cardDueDateFromString(startDate).date >= getMidnight(dueDate.date, 1);
  return isStartTooLate ? [edit, { id, key: 'startDate', value: null }] : [edit];
}
