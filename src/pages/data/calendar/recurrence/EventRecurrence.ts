import type { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import type { CardRecurrenceRepeatBy } from '../../../../model/records/CardRecurrence';

interface EventRecurrenceBase {
  /** The interval, in the unit given by `type`. */
  readonly repeatEvery: number;
  /** The IANA name of the zone in which the rule runs. */
  readonly timezone: string;
  readonly terminationType: 'date' | 'occurrences' | null;
  /** The last day, as "yyyy-MM-dd". */
  readonly terminationDate?: string | undefined;
  readonly terminationOccurrences?: number | undefined;
}

/** How an event repeats, in the same form for every provider. */
export type EventRecurrence = EventRecurrenceBase &
  (
    | { readonly type: 'daily' }
    /** On the month and day of the event's start. */
    | { readonly type: 'yearly' }
    | {
        readonly type: 'weekly';
        readonly weekStartOn: WeekdayShort;
        readonly daysOfWeek: readonly WeekdayShort[];
      }
    | { readonly type: 'monthly'; readonly repeatBy: CardRecurrenceRepeatBy }
  );

export type CalendarEventRecurrence = EventRecurrence;

/** A rule that was read from a provider. */
export interface ReadRecurrence {
  readonly recurrence: EventRecurrence | null;
  /** Whether the provider's rule says more than `recurrence`, so that saving it would change the series. */
  readonly isPotentiallyIncomplete: boolean;
}
