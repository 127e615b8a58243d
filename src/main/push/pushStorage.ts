import { z } from 'zod';
import { VelmoErrorReporter } from '../../model/VelmoErrorReporter';
import type { DesktopStorageMain } from '../storage/DesktopStorageMain';
import { CREDENTIALS_LS_KEY, PERSISTENT_IDS_LS_KEY } from '../storage/storeKeys';

export type PushStorage = Pick<DesktopStorageMain, 'getItem' | 'setItem' | 'removeItem'>;

export const FcmRegistration = z.looseObject({ token: z.string() });
export type FcmRegistration = z.output<typeof FcmRegistration>;

export const DeviceInfo = z.looseObject({
  name: z.string(),
  fid: z.string(),
  refreshToken: z.string(),
  authToken: z.object({ token: z.string(), expiresIn: z.string() }),
});
export type DeviceInfo = z.output<typeof DeviceInfo>;

const configurationSchema = z.object({
  fcm: FcmRegistration.optional(),
  gcm: z.object({ token: z.string(), androidId: z.string(), securityToken: z.string() }).optional(),
  deviceInfo: DeviceInfo.optional(),
  keys: z.object({ publicKey: z.string(), privateKey: z.string(), authSecret: z.string() }).optional(),
});

/** The results of the registration steps that have succeeded so far. */
export type PushCredentials = z.output<typeof configurationSchema>;

/** Invalid credentials are removed, so that the next registration creates new ones. */
export function loadConfiguration(storage: PushStorage): PushCredentials {
  try {
    return configurationSchema.parse(JSON.parse(storage.getItem(CREDENTIALS_LS_KEY) ?? '{}'));
  } catch {
    // A parser's own error message can quote the secrets.
    VelmoErrorReporter.captureException(new Error('loadConfiguration(): the push credentials are invalid'));
    storage.removeItem(CREDENTIALS_LS_KEY);
    return {};
  }
}

export function saveConfiguration(storage: PushStorage, credentials: PushCredentials): void {
  storage.setItem(CREDENTIALS_LS_KEY, JSON.stringify(credentials));
}

const PersistentIds = z.array(z.tuple([z.string(), z.number()]));

/** Maps the ID of each received message to its expiry time. */
export function loadPersistentIds(storage: PushStorage): Map<string, number> {
  try {
    return new Map(PersistentIds.parse(JSON.parse(storage.getItem(PERSISTENT_IDS_LS_KEY) ?? '[]')));
  } catch {
    return new Map();
  }
}

/** Stores the ID until `expiry`, and drops the IDs that have expired. */
export function addPersistentId(storage: PushStorage, id: string, expiry: number): void {
  const entries = [...loadPersistentIds(storage).set(id, expiry)].filter(([, time]) => time > Date.now());
  storage.setItem(PERSISTENT_IDS_LS_KEY, JSON.stringify(entries));
}
