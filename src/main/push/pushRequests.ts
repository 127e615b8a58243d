/*
 * Makes the HTTP requests that give this application an address for pushes. A check-in yields a
 * device identity, which `registerGCM` exchanges for a device token. An installation yields an
 * auth token, and `requestFirebaseRegistration` needs both tokens and the encryption keys, so it
 * comes last. JSON and check-in responses go through a schema, so an unexpected shape throws here
 * instead of reaching the storage. Only `registerGCM` retries; the other requests leave that to
 * their callers.
 */
import { randomBytes } from 'node:crypto';
import { z } from 'zod';
import type { PushSettings } from './PushSettings';
import type { PushKeys } from './pushEncryption';
import { CHROME_VERSION, decodeMessage, encodeMessage } from './pushProtocol';
import { DeviceInfo, FcmRegistration } from './pushStorage';

/** In milliseconds. A request that hangs would block all later attempts. */
const REQUEST_TIMEOUT = 30_000;
/**
 * Ten attempts have nine waits of a second between them, so the waiting adds at most 9 seconds to
 * the requests' own time.
 */
const MAX_REGISTRATION_ATTEMPTS = 10;
const REGISTRATION_RETRY_DELAY = 1000;

/**
 * The check-in's message declares these fields as plain `int32`, so the numbers are sent without a
 * check against an enumeration.
 */
const DEVICE_CHROME_BROWSER = 3;
const PLATFORM_MAC = 2;
const CHANNEL_STABLE = 1;

/** Both values are 64-bit numbers in decimal. */
const DeviceIdentity = z.object({ androidId: z.string(), securityToken: z.string() });
export type DeviceIdentity = z.output<typeof DeviceIdentity>;

const ConnectionServer = z.object({ host: z.string(), port: z.number(), ca: z.string().optional() });
export type ConnectionServer = z.output<typeof ConnectionServer>;

/**
 * Resolves for error statuses too, so callers must check the response before they use its body. It
 * rejects only if the request itself fails or times out.
 */
function post(
  url: string,
  headers: Record<string, string>,
  body: string | Buffer<ArrayBuffer>,
): Promise<Response> {
  return fetch(url, { method: 'POST', headers, body, signal: AbortSignal.timeout(REQUEST_TIMEOUT) });
}

/**
 * `name` becomes part of an error text that can reach the terminal, and `retries.test.ts` compares
 * that text literally.
 */
function assertOk(response: Response, name: string): void {
  if (!response.ok) throw new Error(`${name} failed with ${response.status} code`);
}

/** Without an identity, the service creates a new device. */
export async function gcmCheckIn(settings: PushSettings, identity?: DeviceIdentity): Promise<DeviceIdentity> {
  // Fields that are undefined are left out of the encoded message, which is how a check-in without
  // an identity differs from one with it.
  const request = encodeMessage('AndroidCheckinRequest', {
    userSerialNumber: 0,
    checkin: {
      type: DEVICE_CHROME_BROWSER,
      chromeBuild: { platform: PLATFORM_MAC, chromeVersion: CHROME_VERSION, channel: CHANNEL_STABLE },
    },
    version: 3,
    id: identity?.androidId,
    securityToken: identity?.securityToken,
  });
  const response = await post(
    settings.checkInUrl,
    { 'Content-Type': 'application/x-protobuf' },
    Buffer.from(request),
  );
  assertOk(response, 'gcmCheckIn');
  const bytes = new Uint8Array(await response.arrayBuffer());
  // The response's values win over the given identity, which fills in only what the response
  // omits. If an ID or security token is in neither, parsing throws.
  return DeviceIdentity.parse({ ...identity, ...decodeMessage('AndroidCheckinResponse', bytes) });
}

export async function findConnectionServer({ server }: PushSettings): Promise<ConnectionServer> {
  // Configured servers are returned without a request. Only the local service has a `channelUrl`
  // to ask.
  if (!('channelUrl' in server)) return server;
  const response = await fetch(server.channelUrl, { signal: AbortSignal.timeout(REQUEST_TIMEOUT) });
  assertOk(response, 'findConnectionServer');
  return ConnectionServer.parse(await response.json());
}

/** Creates a device and registers it for this application. */
export async function registerGCM(
  settings: PushSettings,
  signal: AbortSignal,
): Promise<DeviceIdentity & { token: string }> {
  // Kept outside the loop, so that a failed token request reuses the device. Otherwise ten
  // failures could leave ten devices at the service.
  let identity: DeviceIdentity | undefined;
  for (let attempt = 1; ; attempt++) {
    // Stands outside the `try`, so that an abort ends the loop at once instead of counting as a
    // failed attempt. The signal isn't passed to the requests, so one that is already running
    // finishes first.
    signal.throwIfAborted();
    try {
      identity ??= await gcmCheckIn(settings);
      return { ...identity, token: await requestDeviceToken(settings, identity) };
    } catch (cause) {
      if (attempt === MAX_REGISTRATION_ATTEMPTS)
        throw new Error('registerGcm: exceeded retry limit', { cause });
    }
    await new Promise((resolve) => setTimeout(resolve, REGISTRATION_RETRY_DELAY));
  }
}

async function requestDeviceToken(settings: PushSettings, identity: DeviceIdentity): Promise<string> {
  const headers = {
    Authorization: `AidLogin ${identity.androidId}:${identity.securityToken}`,
    'Content-Type': 'application/x-www-form-urlencoded',
  };
  const form = new URLSearchParams({
    app: 'org.chromium.linux',
    'X-subtype': settings.desktopConfig.appId,
    device: identity.androidId,
    sender: settings.serverKey,
  });
  const response = await post(settings.deviceRegistrationUrl, headers, form.toString());
  assertOk(response, 'registerGcm');
  // The body is form-encoded: `token=abc` yields `abc`. A refusal such as
  // `Error=PHONE_REGISTRATION_ERROR` can come with a successful status, so the status check above
  // isn't enough.
  const result = new URLSearchParams(await response.text());
  const token = result.get('token');
  // An empty token would be stored for good, and no push could ever reach it.
  if (result.has('Error') || !token)
    throw new Error(`registerGcm failed with ${result.get('Error') ?? 'no token'}`);
  return token;
}

function getProjectHeaders({ desktopConfig }: PushSettings): Record<string, string> {
  const { apiKey, packageName, fingerprint } = desktopConfig;
  // Spreading an undefined or empty value adds nothing, so the two optional headers are absent
  // unless they are configured.
  return {
    'Content-Type': 'application/json',
    'x-goog-api-key': apiKey,
    ...(packageName && { 'X-Android-Package': packageName }),
    ...(fingerprint && { 'X-Android-Cert': fingerprint }),
  };
}

/** An installation ID has 17 random bytes and starts with the bits 0111. */
function generateFirebaseFID(): string {
  const bytes = randomBytes(17);
  // Keeps the low four bits and replaces the high four: 0xAB has the remainder 11, which gives
  // 0x7B.
  bytes[0] = 0x70 + (bytes.readUInt8(0) % 16);
  return bytes.toString('base64');
}

export async function requestFirebaseInstallation(settings: PushSettings): Promise<DeviceInfo> {
  const { projectId, appId } = settings.desktopConfig;
  const client = Buffer.from(JSON.stringify({ version: 2, heartbeats: [] })).toString('base64url');
  const response = await post(
    `${settings.installationsUrl}/v1/projects/${encodeURIComponent(projectId)}/installations`,
    { ...getProjectHeaders(settings), 'x-firebase-client': client },
    JSON.stringify({ appId, authVersion: 'FIS_v2', fid: generateFirebaseFID(), sdkVersion: 'w:0.6.4' }),
  );
  if (!response.ok) {
    throw new Error(
      `FirebaseClientFactory::installIfNeeded: failed with ${response.status} code\n${await response.text()}`,
    );
  }
  // The ID that counts from here on is the response's `fid`, not the one generated for the
  // request.
  return DeviceInfo.parse(await response.json());
}

/** Returns the token that Velmo's service addresses its pushes to. */
export async function requestFirebaseRegistration(
  settings: PushSettings,
  { deviceInfo, deviceToken, keys }: { deviceInfo: DeviceInfo; deviceToken: string; keys: PushKeys },
): Promise<FcmRegistration> {
  // Only the public key and the auth secret leave the device. Senders encrypt for this pair, so
  // messages can't be decrypted if the stored keys are replaced without a new registration.
  const web = { auth: keys.authSecret, endpoint: settings.sendUrl + deviceToken, p256dh: keys.publicKey };
  // `registrationsUrl` ends with a slash, so none is added here, unlike for `installationsUrl`.
  const response = await post(
    `${settings.registrationsUrl}projects/${encodeURIComponent(settings.desktopConfig.projectId)}/registrations`,
    { ...getProjectHeaders(settings), 'x-goog-firebase-installations-auth': deviceInfo.authToken.token },
    JSON.stringify({ web }),
  );
  assertOk(response, 'fcmRegister');
  return FcmRegistration.parse(await response.json());
}
