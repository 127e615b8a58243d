/** The kind of view that shows the tasks. */
export enum TaskGroupsType {
  ALL_TASKS = 'ALL_TASKS',
  /** A single list. */
  CATEGORY = 'CATEGORY',
  BOARD = 'BOARD',
  /** A single label. */
  LABEL = 'LABEL',
  MYDAY = 'MYDAY',
  NEXT_SEVEN_DAYS = 'NEXT_SEVEN_DAYS',
  CUSTOM_VIEW = 'CUSTOM_VIEW',
  GROCERY_BOARD = 'GROCERY_BOARD',
}
