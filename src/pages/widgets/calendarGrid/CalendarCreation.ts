/** The place of a new item that the user has chosen in a calendar. */
export interface CalendarCreation {
  readonly startDateTime: number;
  /** For an all-day item, the midnight of its last day. */
  readonly endDateTime: number;
  readonly isAllDay: boolean;
}

export function createAllDay(day: number): CalendarCreation {
  return { startDateTime: day, endDateTime: day, isAllDay: true };
}
