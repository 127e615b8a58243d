import type { AuthStatusCode } from '../enums/AuthStatusCode';
import { VelmoError } from './VelmoError';

/** A failure of the session. */
export class VelmoAuthError extends VelmoError {
  /** Also true for the plain copy that reaches another process. */
  static isVelmoAuthError(value: unknown): value is VelmoAuthError {
    return (value as VelmoAuthError | null | undefined)?.isVelmoAuthError === true;
  }

  override readonly name = 'VelmoAuthError';
  /** An own field, so that it crosses to other processes, where the class is lost. */
  readonly isVelmoAuthError = true;

  constructor(
    override readonly code: AuthStatusCode,
    message = '',
  ) {
    super('AUTH', message);
  }
}
