import { z } from 'zod';
import { ServiceError } from '../http/ServiceError';
import type { Service } from '../Service';
import { addOpenIdRoutes } from './openIdRoutes';

/** The only account of the simulated Google sign-in. */
export const GOOGLE_USER = { email: 'sam@google.example', name: 'Sam Okafor' } as const;

const CONTACTS_SCOPE = 'https://www.googleapis.com/auth/contacts.readonly';

const CONTACTS = [
  { names: [{ displayName: 'Ines Carvalho' }], emailAddresses: [{ value: 'ines@google.example' }] },
  { names: [{ displayName: 'Jun Takeda' }], emailAddresses: [{ value: 'jun@google.example' }] },
];

/**
 * Simulates Google's sign-in and the account's contacts. Returns a function that checks whether an access
 * token was issued here.
 */
export function addGoogleSignInRoutes(service: Service): (accessToken: string) => boolean {
  const findScopes = addOpenIdRoutes(service, 'google-oidc');

  service.routes.open(
    'GET',
    '/outside/google-people/v1/people/me/connections',
    z.object({}),
    (_, context) => {
      const scopes = findScopes(context.req.header('Authorization')?.replace(/^Bearer /, '') ?? '');
      if (!scopes) throw new ServiceError(401, "Google doesn't know this token");
      if (!scopes.includes(CONTACTS_SCOPE)) throw new ServiceError(403, 'The token may not read contacts');
      return { connections: CONTACTS };
    },
  );

  return (accessToken) => findScopes(accessToken) !== null;
}
