import type { RecurrenceRule } from '../../../../model/records/CardRecurrence';

/** How an event repeats, in the same form for every provider. */
export type EventRecurrence = RecurrenceRule;

export type CalendarEventRecurrence = EventRecurrence;

/** A rule that was read from a provider. */
export interface ReadRecurrence {
  readonly recurrence: EventRecurrence | null;
  /** Whether the provider's rule says more than `recurrence`, so that saving it would change the series. */
  readonly isPotentiallyIncomplete: boolean;
}
