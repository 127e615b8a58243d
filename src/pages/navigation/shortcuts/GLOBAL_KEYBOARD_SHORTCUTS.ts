/** The keys of every application-wide shortcut, in the order in which the help modal lists them. */
export const GLOBAL_KEYBOARD_SHORTCUTS = {
  MYDAY: 'alt^ 1',
  NEXT_SEVEN_DAYS: 'alt^ 2',
  ALL_TASKS: 'alt^ 3',
  MY_CALENDAR: 'alt^ 4',
  ADD_TASK: 'alt^ n',
  ADD_CATEGORY: 'alt^ l',
  OPEN_SEARCH: 'super f',
  CLEAR_COMPLITED_TASKS: 'alt^ c',
  TASK_BATCH_EDITING_TOGGLE: 'alt^ b',
  CREATE_CALENDAR_EVENT: 'alt^ e',
  REGION_TASK_EDIT_TITLE: 'alt^ shift t',
  REGION_TASK_ADD_LABEL: 'alt^ shift g',
  REGION_TASK_CHANGE_CATEGORY: 'alt^ shift l',
  REGION_TASK_ADD_REMINDER: 'alt^ shift r',
  REGION_TASK_ADD_SUBTASK: 'alt^ shift s',
  OPEN_KEYBOARD_SHORTCUTS: 'super /',
} as const;

export type GlobalShortcutName = keyof typeof GLOBAL_KEYBOARD_SHORTCUTS;
