// What the service answers as `error_code` when it refuses a request

/** The member is the only admin of a board. */
export const ERROR_SOLE_BOARD_ADMIN = 10006;
/** The card hasn't reached the service yet. */
export const ERROR_UNKNOWN_CARD_ID = 10011;
export const ERROR_AI_MODERATION_VIOLATION = 10054;
/** The answer carries the limit as `max_members`. */
export const ERROR_MAX_MEMBERS_LIMIT = 10055;
/** The member is the only one of a board. */
export const ERROR_SOLE_BOARD_MEMBER = 10061;
export const ERROR_MAX_SHARED_BOARDS = 10063;
/** Another time tracker is running. */
export const ERROR_CONCURRENT_TIME_TRACKER = 10072;
export const ERROR_UPLOAD_TYPE_NOT_ALLOWED = 10077;
