import type { Service } from '../Service';
import { addOpenIdRoutes } from './openIdRoutes';

/** Simulates Microsoft's sign-in for calendars, and its sign-in for personal accounts, which OneDrive uses. */
export function addMicrosoftSignInRoutes(service: Service): void {
  for (const name of ['microsoft-oidc', 'microsoft-consumer-oidc']) addOpenIdRoutes(service, name);
}
