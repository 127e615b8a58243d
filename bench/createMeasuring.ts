import type { Page } from 'playwright';
import { type LaunchOptions, launchApplication } from '../test/app/launchApplication';

/**
 * Returns a function that measures in a newly started application, because a reloaded page would reuse the code
 * that was already compiled.
 */
export function createMeasuring(options: LaunchOptions) {
  return async <Result>(measure: (page: Page) => Promise<Result>): Promise<Result> => {
    const { page, stop } = await launchApplication(options);
    try {
      await page.setViewportSize({ width: 1280, height: 800 });
      return await measure(page);
    } finally {
      await stop();
    }
  };
}
