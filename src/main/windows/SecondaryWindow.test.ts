/*
 * Tests when a secondary window becomes visible, using a fake window and fake timers. `openWindow`
 * brings a window to the point where its page has loaded but not rendered. From there a test
 * reports rendering, closes the window or lets the timeout run out.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { DesktopShell, ShellWindow } from '../../platform/DesktopShell';
import { EventListeners } from '../../platform/EventListeners';
import { SecondaryWindow } from './SecondaryWindow';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

async function openWindow() {
  const messages = new EventListeners();
  const shell = {
    messages: { onSend: messages.on.bind(messages) },
  } as unknown as DesktopShell;
  const events = new EventListeners();
  const show = vi.fn();
  const window = { on: events.on.bind(events), show, focus: vi.fn() } as unknown as ShellWindow;
  SecondaryWindow.create(shell, Promise.resolve(window));
  // Lets the window promise resolve, so that the listeners are attached. Without this step,
  // "ready-to-show" would be emitted to nobody and the timeout would not start.
  await vi.advanceTimersByTimeAsync(0);
  events.emit('ready-to-show');
  return {
    show,
    close: () => events.emit('closed'),
    reportRendered: (sender: unknown = window) => messages.emit(DesktopIpcAction.RENDERED, sender),
  };
}

test('the window is shown once, when its own page has rendered', async () => {
  const { show, reportRendered } = await openWindow();
  // A report from another sender must not show this window, because all windows share one message
  // channel.
  reportRendered({});
  expect(show).not.toHaveBeenCalled();
  reportRendered();
  expect(show).toHaveBeenCalledOnce();
  // A reload reports again, and the user may have minimised the window meanwhile.
  reportRendered();
  // Would also fire the render timeout if the first report had left it running.
  await vi.runAllTimersAsync();
  expect(show).toHaveBeenCalledOnce();
});

test('a page that never reports is shown too, unless its window has been closed', async () => {
  const [failing, closed] = [await openWindow(), await openWindow()];
  // Closing clears the timeout that "ready-to-show" started, so only the other window is shown.
  closed.close();
  await vi.runAllTimersAsync();
  expect(failing.show).toHaveBeenCalledOnce();
  expect(closed.show).not.toHaveBeenCalled();
});
