import { z } from 'zod';
import { ServiceError } from '../http/ServiceError';
import type { Service } from '../Service';
import { OpenIdIssuer } from './OpenIdIssuer';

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

/**
 * Simulates an OpenID provider under `/outside/<name>`, which approves every request immediately as the user
 * with the address `account`.
 */
export function addOpenIdRoutes(
  service: Service,
  name: ConstructorParameters<typeof OpenIdIssuer>[1],
  account: string,
): OpenIdIssuer {
  const { routes } = service;
  const path = `/outside/${name}`;
  const issuer = new OpenIdIssuer(service, name);

  routes.open('GET', `${path}/.well-known/openid-configuration`, z.object({}), () => {
    const origin = service.origin + path;
    return {
      issuer: origin,
      authorization_endpoint: `${origin}/authorize`,
      token_endpoint: `${origin}/token`,
      revocation_endpoint: `${origin}/revoke`,
    };
  });

  routes.open('GET', `${path}/authorize`, Authorization, (authorization, context) => {
    const { redirect_uri, state } = authorization;
    const code = issuer.createCode(authorization);
    const separator = redirect_uri.includes('?') ? '&' : '?';
    return context.redirect(`${redirect_uri}${separator}${new URLSearchParams({ code, state })}`);
  });

  routes.form(`${path}/token`, TokenRequest, (form) => {
    if (form.grant_type === 'refresh_token') {
      const token = issuer.refresh(form.refresh_token);
      if (!token) throw new ServiceError(400, 'The refresh token is invalid');
      return token;
    }
    const { code, redirect_uri: redirectUri, code_verifier: codeVerifier } = form;
    const tokens = issuer.exchangeCode({ code, redirectUri, codeVerifier }, account);
    if (!tokens) throw new ServiceError(400, 'The authorization code is invalid');
    return tokens;
  });

  routes.form(`${path}/revoke`, z.object({ token: z.string() }), ({ token }) => issuer.revoke(token));

  return issuer;
}
