import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { ErrorCode } from './ErrorCode';

/** Thrown by a route to send an error response. `details` are added to the JSON body. */
export class ServiceError extends Error {
  override readonly name = 'ServiceError';

  constructor(
    readonly status: ContentfulStatusCode,
    message: string,
    readonly code = ErrorCode.UNSPECIFIED,
    readonly details: Readonly<Record<string, unknown>> = {},
  ) {
    super(message);
  }
}

export function notFound(kind: string): ServiceError {
  return new ServiceError(404, `No such ${kind}`);
}

/** Tells a member who goes on editing something that another one has deleted it. */
export function gone(kind: string): ServiceError {
  return new ServiceError(410, `This ${kind} has been deleted`);
}

export function forbidden(): ServiceError {
  return new ServiceError(403, "You don't have permission to do this");
}
