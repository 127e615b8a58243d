import { getServiceOrigin, isServiceLocal } from './getServiceOrigin';

/** The published addresses of the outside services, by the names under which a local service plays them. */
const ORIGINS = {
  google: 'https://www.googleapis.com',
  'google-people': 'https://people.googleapis.com',
  'google-oidc': 'https://accounts.google.com',
  'microsoft-graph': 'https://graph.microsoft.com',
  'microsoft-oidc': 'https://login.microsoftonline.com/common/v2.0',
  wit: 'https://api.wit.ai',
  unsplash: 'https://api.unsplash.com',
} as const;

export type ThirdPartyService = keyof typeof ORIGINS;

/** Without a slash at the end. Beside a local service nothing leaves this computer. */
export function getThirdPartyOrigin(service: ThirdPartyService): string {
  return isServiceLocal() ? `${getServiceOrigin()}/outside/${service}` : ORIGINS[service];
}
