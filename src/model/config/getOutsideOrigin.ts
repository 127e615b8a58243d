import { getServiceOrigin, isServiceLocal } from './getServiceOrigin';

/**
 * The real origins of the third-party services whose scripts run in our pages, or which our pages and the main
 * process send requests to. The keys are the paths of their stand-ins in the local service.
 */
const API_ORIGINS = {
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
  calendly: 'https://assets.calendly.com',
  intercom: 'https://widget.intercom.io',
  'intercom-assets': 'https://js.intercomcdn.com',
  zapier: 'https://zapier.com',
} as const;

/** Folders on sites that also serve other scripts, which our pages must not load. */
const SCRIPT_FOLDERS = {
  recaptcha: 'https://www.google.com/recaptcha',
  'recaptcha-assets': 'https://www.gstatic.com/recaptcha',
} as const;

/** The real origins of websites that only open in a window of their own or in the browser. */
const SITE_ORIGINS = {
  trello: 'https://trello.com',
  asana: 'https://app.asana.com',
  clickup: 'https://app.clickup.com',
  monday: 'https://auth.monday.com',
  todoist: 'https://todoist.com',
  jira: 'https://auth.atlassian.com',
  facebook: 'https://www.facebook.com',
  gmail: 'https://workspace.google.com',
  chatgpt: 'https://chatgpt.com',
  whatsapp: 'https://wa.me',
} as const;

const ORIGINS = { ...API_ORIGINS, ...SCRIPT_FOLDERS, ...SITE_ORIGINS };

export type ThirdPartyService = keyof typeof ORIGINS;

/**
 * Returns the origin without a trailing slash. If the service is local, returns the URL of its stand-in
 * instead, so that no request leaves this computer.
 */
export function getOutsideOrigin(service: ThirdPartyService): string {
  return isServiceLocal() ? `${getServiceOrigin()}/outside/${service}` : ORIGINS[service];
}

/** Returns the Content-Security-Policy sources of the third-party services that our pages may load from. */
export function listOutsideSources(serviceOrigin: string): string[] {
  if (isServiceLocal(serviceOrigin)) return [`${serviceOrigin}/outside/`];
  const origins = Object.values(API_ORIGINS).map((url) => new URL(url).origin);
  return [...origins, ...Object.values(SCRIPT_FOLDERS).map((url) => `${url}/`)];
}
