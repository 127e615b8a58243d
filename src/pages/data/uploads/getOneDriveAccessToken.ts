import type { VelmoDesktopBridge as Bridge } from '../../../bridge/createVelmoDesktopBridge';

declare const VelmoDesktopBridge: Bridge;

/** Lets the user sign in to OneDrive and gives a token for its files. */
export async function getOneDriveAccessToken(signal?: AbortSignal): Promise<string> {
  signal?.throwIfAborted();
  const scopes = ['onedrive.readonly', 'offline_access'];
  const token = await VelmoDesktopBridge.thirdPartyAuth.getMicrosoftOneDriveAccessToken({ scopes });
  signal?.throwIfAborted();
  return token;
}
