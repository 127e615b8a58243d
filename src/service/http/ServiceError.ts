import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { ErrorCode } from './ErrorCode';

/** A refusal that clients read by its code. */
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

export function forbidden(): ServiceError {
  return new ServiceError(403, 'You have no right to do this');
}
