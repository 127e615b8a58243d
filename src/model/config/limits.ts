// Text lengths are in UTF-16 code units.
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
/** Sub-tasks use the same input field, so this must not exceed `TASK_TITLE_MAX_LENGTH`. */
export const CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH = 500;

// File sizes are in bytes.
/** The limit for a task attachment. */
export const ACCOUNT_FILE_SIZE_LIMIT = 100 * 1024 ** 2;
/** The limit for a card attachment. */
export const TEAMS_FILE_SIZE_LIMIT = 100 * 1024 ** 2;

export const CARD_REMINDER_MAX_COUNT = 6;
