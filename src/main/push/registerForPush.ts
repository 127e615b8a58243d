/*
 * Obtains a push registration in steps, each of which needs the results of those before it, and
 * skips the ones that storage already holds.
 */
import type { PushSettings } from './PushSettings';
import { createKeys } from './pushEncryption';
import { registerGCM, requestFirebaseInstallation, requestFirebaseRegistration } from './pushRequests';
import { type FcmRegistration, loadConfiguration, type PushStorage, saveConfiguration } from './pushStorage';

/** Saves the result of each step, so that an attempt after a failure continues where this one stopped. */
export async function registerForPush(
  settings: PushSettings,
  storage: PushStorage,
  signal: AbortSignal,
): Promise<FcmRegistration> {
  const credentials = loadConfiguration(storage);
  // The abort check comes before the write, so an aborted attempt can't overwrite what storage
  // contains by then.
  const save = () => {
    signal.throwIfAborted();
    saveConfiguration(storage, credentials);
  };
  credentials.keys ??= createKeys();
  credentials.gcm ??= await registerGCM(settings, signal);
  save();
  credentials.deviceInfo ??= await requestFirebaseInstallation(settings);
  save();
  const { deviceInfo, gcm, keys } = credentials;
  // Requested on every call, even if a registration is stored, unlike the steps above.
  credentials.fcm = await requestFirebaseRegistration(settings, { deviceInfo, deviceToken: gcm.token, keys });
  save();
  return credentials.fcm;
}
