import { createHash, randomUUID } from 'node:crypto';

const REDIRECT_URI = 'http://localhost:8765';

const SCOPES = {
  google: 'email https://www.googleapis.com/auth/calendar',
  microsoft: 'Calendars.ReadWrite offline_access',
};

/** Signs in at the simulated provider. Returns the body of the request that connects the account. */
export async function authorizeCalendar(
  origin: string,
  type: 'google' | 'microsoft',
  scope: string = SCOPES[type],
) {
  const codeVerifier = type === 'microsoft' ? randomUUID() : undefined;
  const query = new URLSearchParams({
    redirect_uri: REDIRECT_URI,
    state: 'mine',
    scope,
    ...(codeVerifier && {
      code_challenge: createHash('sha256').update(codeVerifier).digest('base64url'),
      code_challenge_method: 'S256',
    }),
  });
  const url = `${origin}/outside/${type}-oidc/authorize?${query}`;
  const { headers } = await fetch(url, { redirect: 'manual' });
  const code = new URL(headers.get('Location') ?? '').searchParams.get('code');
  return { id: randomUUID(), type, name: type, code, redirectUri: REDIRECT_URI, codeVerifier };
}
