/*
 * Checks that the font can delay the first render only for a limited time: `loadApplication` is
 * mocked to resolve at once, which leaves just the font to wait for.
 */
import { expect, test, vi } from 'vitest';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { startMainWindow } from './startMainWindow';

vi.mock('./loadApplication', () => ({ loadApplication: async () => <main>Ready</main> }));

test('the window shows its content although the font never loads', async () => {
  document.body.innerHTML = '<div id="root"></div>';
  vi.spyOn(document.fonts, 'load').mockReturnValue(new Promise(() => {}));
  void startMainWindow({} as VelmoDesktopBridge);
  await expect.poll(() => document.body.textContent).toBe('Ready');
});
