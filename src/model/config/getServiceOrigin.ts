import { readSetting } from './readSetting';

/** Returns the scheme and host of the service, without a trailing slash. */
export function getServiceOrigin(): string {
  const url = readSetting('VELMO_SERVICE_URL', 'velmo-service');
  if (!url) throw new Error('getServiceOrigin(): the service URL is not set');
  return new URL(url).origin;
}

/** Whether the service runs on this computer. */
export function isServiceLocal(origin = getServiceOrigin()): boolean {
  return ['127.0.0.1', 'localhost', '[::1]'].includes(new URL(origin).hostname);
}
