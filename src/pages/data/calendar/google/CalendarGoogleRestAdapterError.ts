export enum CalendarGoogleRestAdapterErrorStatus {
  NETWORK_ERROR = 0,
  INVALID_CREDENTIALS = 1,
  NOT_FOUND = 2,
  LIMIT_EXCEEDED = 3,
  SERVER_ERROR = 4,
  UNKNOWN_ERROR = 5,
  ACCESS_TOKEN_SCOPE_INSUFFICIENT = 6,
}

/** A failed request that reads from Google. */
export class CalendarGoogleRestAdapterError extends Error {
  readonly isCalendarGoogleRestAdapterError = true;

  constructor(readonly status: CalendarGoogleRestAdapterErrorStatus) {
    super(`CalendarGoogleRestAdapterError - '${CalendarGoogleRestAdapterErrorStatus[status]}'`);
  }
}

export function createCalendarGoogleRestAdapterError(
  status: CalendarGoogleRestAdapterErrorStatus,
): CalendarGoogleRestAdapterError {
  return new CalendarGoogleRestAdapterError(status);
}

/** Whether the user has not allowed the access to what was requested. */
export function isScopeInsufficient(error: unknown): boolean {
  return (
    error instanceof CalendarGoogleRestAdapterError &&
    error.status === CalendarGoogleRestAdapterErrorStatus.ACCESS_TOKEN_SCOPE_INSUFFICIENT
  );
}
