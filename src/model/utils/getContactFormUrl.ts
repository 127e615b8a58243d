import { serviceUrls } from '../config/serviceUrls';
import { getAppVersion } from '../getAppVersion';
import { getBrowserDetails } from './getBrowserDetails';
import { getOsDetails } from './getOsDetails';

/** Returns the URL of the website's contact form, prefilled with the user's and the system's details. */
export function getContactFormUrl(fullName: string, email: string, type?: string): string {
  const query = new URLSearchParams({
    platform: 'web',
    ...(type !== undefined && { type }),
    fullname: fullName,
    email,
    browser: getBrowserDetails(),
    os: getOsDetails(),
    version: getAppVersion(),
  });
  return `${serviceUrls.SETTINGS_WEB_ORIGIN_URL}/contact_form?${query}`;
}
