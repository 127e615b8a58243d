/**
 * State of the event itself, numbered differently from an attendee's reply.
 */
export enum CalendarEventStatus {
  CONFIRMED = 0,
  TENTATIVE = 1,
  CANCELLED = 2,
}
