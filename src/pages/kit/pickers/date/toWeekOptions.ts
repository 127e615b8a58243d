/** Converts 1 (Monday) to 7 (Sunday) into the week option of date-fns, which counts from Sunday. */
export function toWeekOptions(isoWeekStartDay: number) {
  return { weekStartsOn: (isoWeekStartDay % 7) as 0 | 1 | 2 | 3 | 4 | 5 | 6 };
}
