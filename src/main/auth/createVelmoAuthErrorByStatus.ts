import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../model/errors/VelmoAuthError';

/** The `error_code` values with which the service rejects deleting an account. */
const CODES_OF_BAD_REQUESTS: Record<number, AuthStatusCode> = {
  10006: AuthStatusCode.LAST_BOARD_ADMIN_REMOVAL,
  10061: AuthStatusCode.LAST_GROCERY_BOARD_MEMBER_REMOVAL,
  90001: AuthStatusCode.LAST_SPACE_ADMIN_REMOVAL,
};

/** The `error_code` values with which the service says why it has ended the session. */
const CODES_OF_ENDED_SESSIONS: Record<number, AuthStatusCode> = {
  90002: AuthStatusCode.PASSWORD_CHANGED,
  90003: AuthStatusCode.EMAIL_CHANGED,
  90004: AuthStatusCode.ACCOUNT_REMOVED,
};

interface ErrorBody {
  error_code?: unknown;
  message?: unknown;
}

function getCodeAndText(status: number, body: ErrorBody): [AuthStatusCode, string] {
  switch (status) {
    case 0:
      return [AuthStatusCode.NETWORK_UNAVAILABLE, 'Network is unavilable'];
    case 400:
      return [
        CODES_OF_BAD_REQUESTS[Number(body.error_code)] ?? AuthStatusCode.INVALID_PARAMATER,
        'Bad request',
      ];
    case 401:
      return [
        CODES_OF_ENDED_SESSIONS[Number(body.error_code)] ?? AuthStatusCode.UNAUTHORIZED,
        'Unauthorized request',
      ];
    case 403:
      return [AuthStatusCode.FORBIDDEN, 'Forbidden request'];
    case 409:
      return [AuthStatusCode.USER_ALREADY_EXIST, 'User already exist'];
    case 408:
    case 425:
    case 429:
    case 500:
      return [AuthStatusCode.INTERNAL_SERVER_ERROR, 'Server error'];
    default:
      return [AuthStatusCode.UNKNOWN_ERROR, 'An error has occurred'];
  }
}

/** A status of 0 means that there was no response. */
export function createVelmoAuthErrorByStatus(status = 0, body?: unknown): VelmoAuthError {
  const content: ErrorBody = typeof body === 'object' && body !== null ? body : {};
  const [code, text] = getCodeAndText(status, content);
  return new VelmoAuthError(
    code,
    typeof content.message === 'string' && content.message ? content.message : text,
  );
}
