/** Indexed by the day number of `Date`: Sunday is 0. */
export const WeekdayShort = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;

export type WeekdayShort = (typeof WeekdayShort)[number];
