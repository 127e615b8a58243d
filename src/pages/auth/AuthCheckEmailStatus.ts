/*
 * Turns the failure of an e-mail check into a status and tells error statuses from the rest. A
 * caught error goes through its code to `STATUS_OF_CODE`, and `isAuthCheckEmailStatusError` then
 * narrows the result for the caller.
 */
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../model/errors/VelmoAuthError';

/** The state of the request that checks whether an e-mail address has an account. */
export enum AuthCheckEmailStatus {
  NONE = 0,
  LOADING = 1,
  USER_EXIST = 2,
  USER_DOES_NOT_EXIST = 3,
  NETWORK_UNAVAILABLE = 4,
  BAD_REQUEST = 5,
  INTERNAL_SERVER_ERROR = 6,
  UNKNOWN_ERROR = 7,
}

/**
 * `as const` keeps the members literal, so the union type below follows this list and the guard
 * cannot drift from it.
 */
const ERROR_STATUSES = [
  AuthCheckEmailStatus.NETWORK_UNAVAILABLE,
  AuthCheckEmailStatus.BAD_REQUEST,
  AuthCheckEmailStatus.INTERNAL_SERVER_ERROR,
  AuthCheckEmailStatus.UNKNOWN_ERROR,
] as const;
export type AuthCheckEmailErrorStatus = (typeof ERROR_STATUSES)[number];

export function isAuthCheckEmailStatusError(
  status: AuthCheckEmailStatus,
): status is AuthCheckEmailErrorStatus {
  // `includes` on this tuple would not accept the wider enum type, hence `some`.
  return ERROR_STATUSES.some((error) => error === status);
}

const STATUS_OF_CODE: Partial<Record<AuthStatusCode, AuthCheckEmailStatus>> = {
  [AuthStatusCode.NETWORK_UNAVAILABLE]: AuthCheckEmailStatus.NETWORK_UNAVAILABLE,
  [AuthStatusCode.INTERNAL_SERVER_ERROR]: AuthCheckEmailStatus.INTERNAL_SERVER_ERROR,
  [AuthStatusCode.FORBIDDEN]: AuthCheckEmailStatus.BAD_REQUEST,
  [AuthStatusCode.UNAUTHORIZED]: AuthCheckEmailStatus.BAD_REQUEST,
  [AuthStatusCode.INVALID_PARAMATER]: AuthCheckEmailStatus.BAD_REQUEST,
};

/**
 * Accepts any thrown value. A code without an entry, like an error of another class, ends as
 * `UNKNOWN_ERROR`.
 */
export function getAuthCheckEmailStatusFromError(error: unknown): AuthCheckEmailStatus {
  const code = VelmoAuthError.isVelmoAuthError(error) ? error.code : AuthStatusCode.UNKNOWN_ERROR;
  return STATUS_OF_CODE[code] ?? AuthCheckEmailStatus.UNKNOWN_ERROR;
}
