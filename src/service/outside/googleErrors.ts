import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { HttpContext } from '../http/createHttpApp';
import { ServiceError } from '../http/ServiceError';
import type { Grant, OpenIdIssuer } from './OpenIdIssuer';

/** Creates an error in the format of Google's APIs. */
export function createGoogleError(
  code: ContentfulStatusCode,
  reason: string,
  message: string,
  details: readonly object[] = [],
): ServiceError {
  const error = { code, message, errors: [{ domain: 'global', reason, message }], details };
  return new ServiceError(code, message, undefined, { error });
}

/** Returns the grant behind the request's token. Throws if there is none, or if it lacks all of the scopes. */
export function checkGoogleGrant(
  issuer: OpenIdIssuer,
  context: HttpContext,
  ...scopes: readonly string[]
): Grant {
  const grant = issuer.findGrant(context.req.header('Authorization')?.replace(/^Bearer /, '') ?? '');
  if (!grant) throw createGoogleError(401, 'authError', 'Invalid Credentials');
  const granted = grant.scope.split(' ');
  if (scopes.length > 0 && !scopes.some((scope) => granted.includes(scope))) {
    const detail = {
      '@type': 'type.googleapis.com/google.rpc.ErrorInfo',
      reason: 'ACCESS_TOKEN_SCOPE_INSUFFICIENT',
    };
    throw createGoogleError(403, 'insufficientPermissions', 'Insufficient authentication scopes', [detail]);
  }
  return grant;
}
