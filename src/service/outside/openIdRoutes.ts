import { createHash, randomBytes } from 'node:crypto';
import { z } from 'zod';
import { ServiceError } from '../http/ServiceError';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';

const TOKEN_SECONDS = 3600;

/** A loopback listener or one of the client's custom schemes. A code is never sent to a website. */
const REDIRECT_URI =
  /^(http:\/\/(127\.0\.0\.1|localhost)(:\d+)?(\/|$)|com\.googleusercontent\.apps\.[\w-]+:\/|msauth\.com\.velmo\.mac:\/\/)/;

const Authorization = z.object({
  redirect_uri: z.string().regex(REDIRECT_URI),
  scope: z.string().default(''),
  state: z.string(),
  code_challenge: z.string().optional(),
  code_challenge_method: z.literal('S256').optional(),
});

const TokenRequest = z.discriminatedUnion('grant_type', [
  z.object({
    grant_type: z.literal('authorization_code'),
    code: z.string(),
    code_verifier: z.string(),
    redirect_uri: z.string(),
  }),
  z.object({ grant_type: z.literal('refresh_token'), refresh_token: z.string() }),
]);

const createSecret = () => randomBytes(24).toString('base64url');
const hash = (text: string) => createHash('sha256').update(text).digest('base64url');

/**
 * Simulates an OpenID provider under `/outside/<name>`, which approves every request immediately. Returns a
 * function that finds the scopes of an access token, or null if the token wasn't issued here.
 */
export function addOpenIdRoutes(service: Service, name: string): (accessToken: string) => string[] | null {
  const { routes, database } = service;
  const path = `/outside/${name}`;
  const authorizations = new Map<string, z.output<typeof Authorization>>();
  // Clients store their tokens, so these must outlive a restart. They are keyed by the token's hash.
  const accessTokens = new DocumentStore<{ scope: string }>(database, `${name}:access-token`);
  const refreshTokens = new DocumentStore<{ scope: string }>(database, `${name}:refresh-token`);

  function issue(tokens: typeof accessTokens, scope: string): string {
    const token = createSecret();
    tokens.save(name, hash(token), { scope });
    return token;
  }

  function issueAccessToken(scope: string) {
    return {
      access_token: issue(accessTokens, scope),
      token_type: 'Bearer',
      expires_in: TOKEN_SECONDS,
      scope,
    };
  }

  routes.open('GET', `${path}/.well-known/openid-configuration`, z.object({}), () => {
    const issuer = service.origin + path;
    return { issuer, authorization_endpoint: `${issuer}/authorize`, token_endpoint: `${issuer}/token` };
  });

  routes.open('GET', `${path}/authorize`, Authorization, (authorization, context) => {
    const { redirect_uri, state } = authorization;
    const code = createSecret();
    authorizations.set(code, authorization);
    const separator = redirect_uri.includes('?') ? '&' : '?';
    return context.redirect(`${redirect_uri}${separator}${new URLSearchParams({ code, state })}`);
  });

  routes.form(`${path}/token`, TokenRequest, (form) => {
    if (form.grant_type === 'refresh_token') {
      const found = refreshTokens.find(hash(form.refresh_token));
      if (!found) throw new ServiceError(400, 'The refresh token is invalid');
      return issueAccessToken(found.data.scope);
    }
    const authorization = authorizations.get(form.code);
    authorizations.delete(form.code);
    if (
      authorization?.redirect_uri !== form.redirect_uri ||
      authorization.code_challenge !== hash(form.code_verifier)
    ) {
      throw new ServiceError(400, 'The authorization code is invalid');
    }
    const { scope } = authorization;
    return { ...issueAccessToken(scope), refresh_token: issue(refreshTokens, scope) };
  });

  return (accessToken) => accessTokens.find(hash(accessToken))?.data.scope.split(' ') ?? null;
}
