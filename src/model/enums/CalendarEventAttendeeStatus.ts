/**
 * An attendee's reply; TENTATIVE is 2 here but 1 in CalendarEventStatus.
 */
export enum CalendarEventAttendeeStatus {
  NEEDS_ACTION = 0,
  DECLINED = 1,
  TENTATIVE = 2,
  ACCEPTED = 3,
}
