import { isValid, lightFormat } from 'date-fns';
import { type CardDateValue, cardDueDateFromString } from '../../../../model/cards/cardDueDate';

/** A cell as plain text, and the number or date that a spreadsheet can calculate with. */
export interface ExportCell {
  readonly text: string;
  readonly number?: number;
  /** The Excel format of `number`. */
  readonly numberFormat?: string;
  /** The ISO 4217 code if `number` is an amount of money. */
  readonly currency?: string;
  readonly date?: CardDateValue;
}

/** The text is local time, so that the day is the one that the user sees on the card. */
export function createDateCell(value: string | null | undefined): ExportCell {
  if (!value) return { text: '' };
  const date = cardDueDateFromString(value);
  if (!isValid(new Date(date.date))) return { text: value };
  return { text: lightFormat(date.date, date.hasTime ? 'yyyy-MM-dd HH:mm' : 'yyyy-MM-dd'), date };
}
