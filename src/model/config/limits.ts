// Texts, in UTF-16 units
export const TASK_TITLE_MAX_LENGTH = 1000;
export const TASK_NOTE_MAX_LENGTH = 50_000;
export const CATEGORY_NAME_MAX_LENGTH = 100;
export const LABEL_NAME_MAX_LENGTH = 50;
export const WORKSPACE_NAME_MAX_LENGTH = 100;
export const BOARD_NAME_MAX_LENGTH = 100;
export const SECTION_NAME_MAX_LENGTH = 100;
export const TAG_NAME_MAX_LENGTH = 50;
export const CUSTOM_VIEW_NAME_MAX_LENGTH = 100;
export const CARD_TITLE_MAX_LENGTH = 1000;
/** Sub-tasks are typed into the same field, so it must not exceed the limit of task titles. */
export const CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH = 500;

// Attached files, in bytes
/** Of a task. */
export const ACCOUNT_FILE_SIZE_LIMIT = 100 * 1024 ** 2;
/** Of a card. */
export const TEAMS_FILE_SIZE_LIMIT = 100 * 1024 ** 2;

/** Reminders of one card. */
export const CARD_REMINDER_MAX_COUNT = 6;
