import { createHash, randomBytes } from 'node:crypto';
import { z } from 'zod';
import { ServiceError } from '../http/ServiceError';
import type { Service } from '../Service';

const PATH = '/outside/google-oidc';
const TOKEN_SECONDS = 3600;

/** The only account of the simulated Google sign-in. */
export const GOOGLE_USER = { email: 'sam@google.example', name: 'Sam Okafor' } as const;

const createSecret = () => randomBytes(24).toString('base64url');

const Authorization = z.object({
  redirect_uri: z.url({ hostname: /^(127\.0\.0\.1|localhost)$/ }),
  state: z.string(),
  code_challenge: z.string(),
  code_challenge_method: z.literal('S256'),
});

/**
 * Simulates Google's sign-in, which approves every request immediately. Returns a function that checks
 * whether an access token was issued here.
 */
export function addGoogleSignInRoutes(service: Service): (accessToken: string) => boolean {
  const { routes } = service;
  const challenges = new Map<string, string>();
  const accessTokens = new Set<string>();

  routes.open('GET', `${PATH}/.well-known/openid-configuration`, z.object({}), () => {
    const issuer = service.origin + PATH;
    return { issuer, authorization_endpoint: `${issuer}/authorize`, token_endpoint: `${issuer}/token` };
  });

  routes.open(
    'GET',
    `${PATH}/authorize`,
    Authorization,
    ({ redirect_uri, state, code_challenge }, context) => {
      const code = createSecret();
      challenges.set(code, code_challenge);
      return context.redirect(`${redirect_uri}?${new URLSearchParams({ code, state })}`);
    },
  );

  routes.form(`${PATH}/token`, z.object({ code: z.string(), code_verifier: z.string() }), (form) => {
    const challenge = challenges.get(form.code);
    challenges.delete(form.code);
    if (challenge !== createHash('sha256').update(form.code_verifier).digest('base64url')) {
      throw new ServiceError(400, 'The authorization code is invalid');
    }
    const access_token = createSecret();
    accessTokens.add(access_token);
    return { access_token, token_type: 'Bearer', refresh_token: createSecret(), expires_in: TOKEN_SECONDS };
  });

  return (accessToken) => accessTokens.has(accessToken);
}
