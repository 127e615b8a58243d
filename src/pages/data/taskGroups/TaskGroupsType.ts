/** What a view shows tasks of. */
export enum TaskGroupsType {
  ALL_TASKS = 'ALL_TASKS',
  /** One list. */
  CATEGORY = 'CATEGORY',
  BOARD = 'BOARD',
  /** One label. */
  LABEL = 'LABEL',
  MYDAY = 'MYDAY',
  NEXT_SEVEN_DAYS = 'NEXT_SEVEN_DAYS',
  CUSTOM_VIEW = 'CUSTOM_VIEW',
  GROCERY_BOARD = 'GROCERY_BOARD',
}
