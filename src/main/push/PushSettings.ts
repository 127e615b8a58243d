import { z } from 'zod';
import { isServiceLocal } from '../../model/config/getServiceOrigin';

const PushSettings = z.object({
  desktopConfig: z.object({
    projectId: z.string(),
    appId: z.string(),
    apiKey: z.string(),
    packageName: z.string().optional(),
    /** The fingerprint of the signing certificate that is registered with the project. */
    fingerprint: z.string().optional(),
  }),
  /** The messaging service's public key, in base64url. */
  serverKey: z.string(),
  checkInUrl: z.url(),
  deviceRegistrationUrl: z.url(),
  installationsUrl: z.url(),
  /** Ends with a slash. */
  registrationsUrl: z.url(),
  /** A device's push endpoint is this URL followed by its token. */
  sendUrl: z.url(),
  loginDomain: z.string().default('mcs.android.com'),
  server: z.object({ host: z.string(), port: z.number().default(5228) }),
});

export type PushSettings = Omit<z.output<typeof PushSettings>, 'server'> & {
  /** The local service's port and certificate change at each start, so `channelUrl` is asked for them. */
  server: { host: string; port: number } | { channelUrl: string };
};

/** Returns the settings of the local service's stand-in, or those in `configText` for any other service. */
export function getPushSettings(serviceOrigin: string, configText: string | undefined): PushSettings {
  if (!isServiceLocal(serviceOrigin)) {
    if (!configText) throw new Error('Push messages are off, because VELMO_PUSH_CONFIG is not set');
    return PushSettings.parse(JSON.parse(configText));
  }
  const base = `${serviceOrigin}/outside/push`;
  return {
    // The stand-in accepts these placeholders.
    desktopConfig: {
      projectId: 'velmo-local',
      appId: `1:000000000000:android:${'0'.repeat(22)}`,
      apiKey: `AIza${'0'.repeat(35)}`,
      packageName: 'com.velmo.mac',
      fingerprint: '0'.repeat(40),
    },
    serverKey: `B${'A'.repeat(86)}`,
    checkInUrl: `${base}/checkin`,
    deviceRegistrationUrl: `${base}/c2dm/register3`,
    installationsUrl: `${base}/installations`,
    registrationsUrl: `${base}/registrations/`,
    sendUrl: `${base}/send/`,
    loginDomain: 'mcs.android.com',
    server: { channelUrl: `${base}/channel` },
  };
}
