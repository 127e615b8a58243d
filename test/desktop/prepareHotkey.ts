import { type LaunchOptions, launchApplication } from '../app/launchApplication';

/** Starts a device once, so that later starts find the user's lists on disk and register the hotkey at once. */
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
