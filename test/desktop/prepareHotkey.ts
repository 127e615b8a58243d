import { type LaunchOptions, launchApplication } from '../app/launchApplication';

/** Starts a device once. The hotkey is only registered by a start that finds the user's lists on disk. */
export async function prepareHotkey(
  device: Required<Pick<LaunchOptions, 'account' | 'dataFolder'>>,
): Promise<void> {
  const { page, stop } = await launchApplication(device);
  try {
    await page.getByRole('main').waitFor({ timeout: 120_000 });
  } finally {
    await stop();
  }
}
