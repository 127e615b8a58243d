import type { Service } from '../Service';
import { addOpenIdRoutes } from './openIdRoutes';

/** The only account of the simulated Microsoft sign-in. */
export const MICROSOFT_USER = { email: 'sam@outlook.example', name: 'Sam Okafor' } as const;

/** Simulates Microsoft's sign-in for calendars. The one for personal accounts belongs to `oneDriveRoutes.ts`. */
export function addMicrosoftSignInRoutes(service: Service): void {
  addOpenIdRoutes(service, 'microsoft-oidc', MICROSOFT_USER.email);
}
