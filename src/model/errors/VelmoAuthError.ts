import { AuthStatusCode } from '../enums/AuthStatusCode';
import { VelmoError } from './VelmoError';

export class VelmoAuthError extends VelmoError {
  /** Also recognises the plain copy of the error that another process receives. */
  static isVelmoAuthError(value: unknown): value is VelmoAuthError {
    return (value as VelmoAuthError | null | undefined)?.isVelmoAuthError === true;
  }

  /** Whether the service has refused the session itself. After any other error, the user is still signed in. */
  static isTokenRejected(value: unknown): boolean {
    const { UNAUTHORIZED, FORBIDDEN } = AuthStatusCode;
    return VelmoAuthError.isVelmoAuthError(value) && [UNAUTHORIZED, FORBIDDEN].includes(value.code);
  }

  override readonly name = 'VelmoAuthError';
  /** An own property, so that it survives IPC, which drops the prototype. */
  readonly isVelmoAuthError = true;

  constructor(
    override readonly code: AuthStatusCode,
    message = '',
  ) {
    super('AUTH', message);
  }
}
