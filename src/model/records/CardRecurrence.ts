import type { WeekdayShort } from '../enums/WeekdayShort';

export type CardRecurrenceTrigger =
  | { readonly type: 'card_due' | 'card_checked' | 'card_archived' }
  | { readonly type: 'card_moved_sections'; readonly sectionId: readonly string[] }
  | { readonly type: 'card_tag_added'; readonly tagId: readonly string[] };

/** The ordinal "last" of a monthly repeat on a weekday, beside 1 to 4. */
export const LAST_WEEKDAY_OF_THE_MONTH = -1;

/** A day of -1 is the last one of the month. */
export type CardRecurrenceRepeatBy =
  | { readonly type: 'dayOfMonth'; readonly dayOfMonth: number }
  | { readonly type: 'dayOfWeek'; readonly dayOfWeek: WeekdayShort; readonly dayOfWeekIndex: number };

/** The parts of a card that its next occurrence receives. */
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

interface CardRecurrenceBase {
  readonly terminationType: 'date' | 'occurrences' | null;
  /** The last local day, as "yyyy-MM-dd". */
  readonly terminationDate?: string;
  readonly terminationOccurrences?: number;
  /** Counts units of `type`. */
  readonly repeatEvery: number;
  readonly trigger: CardRecurrenceTrigger;
  readonly fieldsToDuplicate: CardRecurrenceFieldsToDuplicate;
  readonly createInSection: string;
  /** IANA name. */
  readonly timezone: string;
}

/** How a card repeats. The service makes the next card when the trigger fires. */
export type CardRecurrence = CardRecurrenceBase &
  (
    | { readonly type: 'daily' | 'yearly' }
    | {
        readonly type: 'weekly';
        readonly weekStartOn: WeekdayShort;
        readonly daysOfWeek: readonly WeekdayShort[];
      }
    | { readonly type: 'monthly'; readonly repeatBy: CardRecurrenceRepeatBy }
  );
