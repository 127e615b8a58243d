import type { WeekdayShort } from '../enums/WeekdayShort';

export type CardRecurrenceTrigger =
  | { readonly type: 'card_due' | 'card_checked' | 'card_archived' }
  | { readonly type: 'card_moved_sections'; readonly sectionId: readonly string[] }
  | { readonly type: 'card_tag_added'; readonly tagId: readonly string[] };

/** The `dayOfWeekIndex` that means the last such weekday of the month. The other values are 1 to 4. */
export const LAST_WEEKDAY_OF_THE_MONTH = -1;

/** A `dayOfMonth` of -1 means the last day of the month. */
export type CardRecurrenceRepeatBy =
  | { readonly type: 'dayOfMonth'; readonly dayOfMonth: number }
  | { readonly type: 'dayOfWeek'; readonly dayOfWeek: WeekdayShort; readonly dayOfWeekIndex: number };

/** The parts of a card that are copied to its next occurrence. */
export type CardRecurrenceFieldsToDuplicate = Readonly<
  Record<'owners' | 'tags' | 'note' | 'cardAttachment' | 'cardChecklist' | 'customFields', boolean>
>;

export const initialFieldsToDuplicate: CardRecurrenceFieldsToDuplicate = {
  owners: true,
  tags: true,
  note: true,
  cardAttachment: true,
  cardChecklist: true,
  customFields: true,
};

interface RecurrenceRuleBase {
  readonly terminationType: 'date' | 'occurrences' | null;
  /** The last day of the recurrence, as a local "yyyy-MM-dd" date. */
  readonly terminationDate?: string | undefined;
  readonly terminationOccurrences?: number | undefined;
  /** The interval, in the unit given by `type`. */
  readonly repeatEvery: number;
  /** The IANA name of the time zone in which the rule runs. */
  readonly timezone: string;
}

/** How a card or a calendar event repeats. */
export type RecurrenceRule = RecurrenceRuleBase &
  (
    | { readonly type: 'daily' | 'yearly' }
    | {
        readonly type: 'weekly';
        readonly weekStartOn: WeekdayShort;
        readonly daysOfWeek: readonly WeekdayShort[];
      }
    | { readonly type: 'monthly'; readonly repeatBy: CardRecurrenceRepeatBy }
  );

export interface NextCardSettings {
  readonly trigger: CardRecurrenceTrigger;
  readonly fieldsToDuplicate: CardRecurrenceFieldsToDuplicate;
  readonly createInSection: string;
}

/** A card's recurrence rule. The service creates the next card when the trigger fires. */
export type CardRecurrence = RecurrenceRule & NextCardSettings;
