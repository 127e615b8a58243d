import { HttpError } from '../../../../model/errors/HttpError';
import {
  CalendarGoogleRestAdapterError,
  CalendarGoogleRestAdapterErrorStatus as GoogleStatus,
} from '../google/CalendarGoogleRestAdapterError';

/** An unsuccessful response from Google or Microsoft. */
export class CalendarRequestError extends Error {
  override readonly name = 'CalendarRequestError';

  constructor(
    message: string,
    readonly statusCode: number,
  ) {
    super(message);
  }
}

const GOOGLE_STATUS_CODES: Partial<Record<GoogleStatus, number>> = {
  [GoogleStatus.INVALID_CREDENTIALS]: 401,
  [GoogleStatus.LIMIT_EXCEEDED]: 403,
  [GoogleStatus.ACCESS_TOKEN_SCOPE_INSUFFICIENT]: 403,
  [GoogleStatus.NOT_FOUND]: 404,
};

/** Returns the HTTP status of a failed calendar request, or undefined if there was no response. */
export function getStatusCode(error: unknown): number | undefined {
  if (error instanceof CalendarRequestError) return error.statusCode;
  if (error instanceof HttpError) return error.status;
  if (error instanceof CalendarGoogleRestAdapterError) return GOOGLE_STATUS_CODES[error.status];
  // A repeated request rejects with the last failure as its cause.
  return error instanceof Error && error.cause ? getStatusCode(error.cause) : undefined;
}

/** Whether the provider has certainly not carried out the request, because the access token wasn't accepted. */
export function isRefused(error: unknown): boolean {
  const status = getStatusCode(error);
  return status === 401 || status === 403;
}

/** Whether the provider or the service can't be reached or has failed, so that a later attempt can succeed. */
export function isUnreachable(error: unknown): boolean {
  const status = getStatusCode(error);
  if (status !== undefined) return status >= 500;
  // `fetch` reports a failed connection as a TypeError.
  return error instanceof TypeError || (error instanceof Error && isUnreachable(error.cause));
}
