// The values of `error_code` in the service's error responses.

/** The member is the only admin of a board. */
export const ERROR_SOLE_BOARD_ADMIN = 10006;
/** The card has not been synced to the service yet. */
export const ERROR_UNKNOWN_CARD_ID = 10011;
/** The user has to connect the calendar account again. */
export const ERROR_CALENDAR_TOKEN_REFUSED = 10044;
export const ERROR_CALENDAR_ALREADY_CONNECTED = 10046;
export const ERROR_AI_MODERATION_VIOLATION = 10054;
/** The response includes the limit as `max_members`. */
export const ERROR_MAX_MEMBERS_LIMIT = 10055;
/** The user is the only member of a board. */
export const ERROR_SOLE_BOARD_MEMBER = 10061;
export const ERROR_MAX_SHARED_BOARDS = 10063;
/** Another time tracker is running. */
export const ERROR_CONCURRENT_TIME_TRACKER = 10072;
export const ERROR_UPLOAD_TYPE_NOT_ALLOWED = 10077;
export const ERROR_ZOOM_NOT_CONNECTED = 10079;
/** The user is the only admin of a workspace. */
export const ERROR_SOLE_WORKSPACE_ADMIN = 90001;
