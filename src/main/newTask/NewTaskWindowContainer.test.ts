import { expect, onTestFinished, test, vi } from 'vitest';
import type { DesktopShell } from '../../platform/DesktopShell';
import { NewTaskWindowContainer } from './NewTaskWindowContainer';

test('restores the dock icon if the window cannot be created, and retries on the next toggle', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => log.mockRestore());
  const createWindow = vi.fn().mockRejectedValue(new Error('no target'));
  const setDockVisible = vi.fn();
  const shell = {
    platform: 'darwin',
    theme: { prefersDark: false },
    messages: { onSend: () => () => {}, broadcast() {} },
    getWindows: () => [],
    createWindow,
    setDockVisible,
  };
  const container = NewTaskWindowContainer.create(shell as unknown as DesktopShell, () => undefined);

  container.toggle();
  await expect.poll(() => log).toHaveBeenCalled();
  expect(setDockVisible).toHaveBeenLastCalledWith(true);
  container.toggle();
  expect(createWindow).toHaveBeenCalledTimes(2);
});
