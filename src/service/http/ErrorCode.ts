/** The `error_code` of an error response. Clients use it to choose the message that they show. */
export enum ErrorCode {
  UNSPECIFIED = 0,
  ONLY_BOARD_ADMIN = 10006,
  CARD_NOT_SYNCED_YET = 10011,
  MEMBER_LIMIT_REACHED = 10055,
  ONLY_BOARD_MEMBER = 10061,
  SHARED_BOARD_LIMIT_REACHED = 10063,
  TIME_TRACKER_RUNNING = 10072,
  FILE_TYPE_NOT_ALLOWED = 10077,
  ONLY_SPACE_ADMIN = 90001,
}
