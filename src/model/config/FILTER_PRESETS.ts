/** The predefined due-date filters. */
export const FILTER_PRESETS = [
  'overdue',
  'noDate',
  'today',
  'lastWeek',
  'thisWeek',
  'nextWeek',
  'thisMonth',
  'nextMonth',
] as const;

export type FilterPreset = (typeof FILTER_PRESETS)[number];

export function isFilterPreset(text: string): text is FilterPreset {
  // The cast is needed because `includes` on the literal tuple would accept only a `FilterPreset`,
  // not any string.
  return (FILTER_PRESETS as readonly string[]).includes(text);
}
