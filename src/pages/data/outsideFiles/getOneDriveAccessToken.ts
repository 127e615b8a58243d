import type { VelmoDesktopBridge as Bridge } from '../../../bridge/createVelmoDesktopBridge';

declare const VelmoDesktopBridge: Bridge;

/** Prompts the user to sign in to OneDrive and returns a token for reading their files. */
export async function getOneDriveAccessToken(signal?: AbortSignal): Promise<string> {
  signal?.throwIfAborted();
  const scopes = ['onedrive.readonly', 'offline_access'];
  const token = await VelmoDesktopBridge.thirdPartyAuth.getMicrosoftOneDriveAccessToken({ scopes });
  signal?.throwIfAborted();
  return token;
}
