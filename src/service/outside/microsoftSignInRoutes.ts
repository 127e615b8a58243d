import type { Service } from '../Service';
import { addOpenIdRoutes } from './openIdRoutes';

/** Simulates Microsoft's sign-in for calendars. The one for personal accounts belongs to `oneDriveRoutes.ts`. */
export function addMicrosoftSignInRoutes(service: Service): void {
  addOpenIdRoutes(service, 'microsoft-oidc');
}
