/*
 * Derives a card's column and its place within the column from the due date, which the record
 * stores as text.
 */
import { type CardDateValue, cardDueDateFromString } from '../../../../model/cards/cardDueDate';
import { Positioning2 } from '../../../../model/positions/Positioning2';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { TimeColumns } from '../columns/MulticolumnTasksByTime';

function getDueDate({ dueDate }: CardRecord): CardDateValue | null {
  return dueDate ? cardDueDateFromString(dueDate) : null;
}

export function getCardColumn(columns: TimeColumns, card: CardRecord): string {
  return columns.groupBy({ dueDate: getDueDate(card)?.date ?? null });
}

/** Sorts open cards first, then by due date. Positions repeat across sections, so the ID breaks ties. */
export function cardSorter(a: CardRecord, b: CardRecord): number {
  // A later comparison counts only if the earlier ones give 0. A card without a date is treated as
  // 0 and so precedes the dated ones.
  return (
    Number(a.isChecked) - Number(b.isChecked) ||
    (getDueDate(a)?.date ?? 0) - (getDueDate(b)?.date ?? 0) ||
    Positioning2.comparePositionProperty(a, b) ||
    (a.id < b.id ? -1 : 1)
  );
}
