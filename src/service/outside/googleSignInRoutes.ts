import type { Service } from '../Service';
import { addGooglePeopleRoutes } from './googlePeopleRoutes';
import { addOpenIdRoutes } from './openIdRoutes';

/** The only account of the simulated Google sign-in. */
export const GOOGLE_USER = { email: 'sam@google.example', name: 'Sam Okafor' } as const;

/**
 * Simulates Google's sign-in and the account's contacts. Returns a function that checks whether an access
 * token was issued here.
 */
export function addGoogleSignInRoutes(service: Service): (accessToken: string) => boolean {
  const issuer = addOpenIdRoutes(service, 'google-oidc', GOOGLE_USER.email);
  addGooglePeopleRoutes(service, issuer);
  return (accessToken) => issuer.findGrant(accessToken) !== null;
}
