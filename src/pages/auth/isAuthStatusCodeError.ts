/*
 * Tells errors from other outcomes by exclusion: a code that is not in the set counts as one.
 */
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';

const OUTCOMES_WITHOUT_ERROR: ReadonlySet<AuthStatusCode> = new Set([
  AuthStatusCode.LOGGED_IN,
  AuthStatusCode.NONE,
  AuthStatusCode.ABORTED_BY_USER,
  AuthStatusCode.TWO_FACTOR_REQUIRED,
]);

export function isAuthStatusCodeError(code: AuthStatusCode): boolean {
  return !OUTCOMES_WITHOUT_ERROR.has(code);
}
