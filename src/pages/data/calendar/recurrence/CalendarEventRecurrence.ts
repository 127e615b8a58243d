import type { RecurrenceRule } from '../../../../model/records/CardRecurrence';

/** How an event repeats, in the same form for every provider. */
export type CalendarEventRecurrence = RecurrenceRule;

/** A rule that was read from a provider. */
export interface ReadRecurrence {
  readonly recurrence: CalendarEventRecurrence | null;
  /** Whether the provider's rule says more than `recurrence`, so that saving it would change the series. */
  readonly isPotentiallyIncomplete: boolean;
}
