import { getServiceOrigin, isServiceLocal } from './getServiceOrigin';

/**
 * The real origins of third-party services. The keys are the paths of their stand-ins in the local service.
 */
const ORIGINS = {
  google: 'https://www.googleapis.com',
  'google-people': 'https://people.googleapis.com',
  'google-oidc': 'https://accounts.google.com',
  'microsoft-graph': 'https://graph.microsoft.com',
  'microsoft-oidc': 'https://login.microsoftonline.com/common/v2.0',
  'microsoft-consumer-oidc': 'https://login.microsoftonline.com/consumers/v2.0',
  'google-picker': 'https://apis.google.com',
  onedrive: 'https://onedrive.live.com',
  box: 'https://account.box.com',
  'box-api': 'https://api.box.com',
  'box-elements': 'https://cdn01.boxcdn.net',
  dropbox: 'https://www.dropbox.com',
  wit: 'https://api.wit.ai',
  zoom: 'https://zoom.us',
  'google-maps': 'https://maps.googleapis.com',
  unsplash: 'https://api.unsplash.com',
} as const;

export type ThirdPartyService = keyof typeof ORIGINS;

/**
 * Returns the origin without a trailing slash. If the service is local, returns the URL of its stand-in
 * instead, so that no request leaves this computer.
 */
export function getOutsideOrigin(service: ThirdPartyService): string {
  return isServiceLocal() ? `${getServiceOrigin()}/outside/${service}` : ORIGINS[service];
}

/** Returns the Content-Security-Policy sources that cover every result of `getOutsideOrigin`. */
export function listOutsideSources(serviceOrigin: string): string[] {
  if (isServiceLocal(serviceOrigin)) return [`${serviceOrigin}/outside/`];
  return Object.values(ORIGINS).map((url) => new URL(url).origin);
}
