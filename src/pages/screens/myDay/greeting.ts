/**
 * Sorts a timestamp into a part of the day by its hour in local time.
 */
export type PartOfDay = 'morning' | 'afternoon' | 'evening' | 'night';

export function getPartOfDay(now: number): PartOfDay {
  const hour = new Date(now).getHours();
  // Night spans midnight, so this test takes both 20 to 23 and 0 to 5, and the later ones need no
  // lower bound.
  if (hour < 6 || hour >= 20) return 'night';
  if (hour < 12) return 'morning';
  return hour < 17 ? 'afternoon' : 'evening';
}
