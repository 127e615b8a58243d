import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { DesktopShell } from '../../platform/DesktopShell';
import { EventListeners } from '../../platform/EventListeners';
import { NewTaskWindowContainer } from './NewTaskWindowContainer';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

async function createContainer({ canCreateHidden = true, platform = 'win32' } = {}) {
  const messages = new EventListeners();
  const windows: ReturnType<typeof createWindow>[] = [];
  const createWindow = () => {
    const events = new EventListeners();
    const window = {
      on: events.on.bind(events),
      emit: events.emit.bind(events),
      setNavigationRule() {},
      setChildWindowRule() {},
      show: vi.fn(),
      focus: vi.fn(),
      hide: vi.fn(),
      destroy: () => events.emit('closed'),
    };
    return window;
  };
  const shell = {
    platform,
    theme: { prefersDark: false },
    messages: { onSend: messages.on.bind(messages), broadcast: vi.fn() },
    getWindows: () => [],
    canCreateHiddenWindows: async () => canCreateHidden,
    createWindow: vi.fn(async (_options: object) => {
      const window = createWindow();
      windows.push(window);
      return window;
    }),
    setDockVisible: vi.fn(),
  };
  const container = NewTaskWindowContainer.create(shell as unknown as DesktopShell, () => undefined);
  await vi.advanceTimersByTimeAsync(0);
  return {
    container,
    shell,
    windows,
    reportReady: () => messages.emit(DesktopIpcAction.NEW_TASK_MODAL_READY, windows.at(-1)),
  };
}

test('restores the dock icon if the window cannot be created, and retries on the next toggle', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => log.mockRestore());
  const { container, shell } = await createContainer({ platform: 'darwin' });
  shell.createWindow.mockRejectedValue(new Error('no target'));

  container.toggle();
  await vi.advanceTimersByTimeAsync(0);
  expect(log).toHaveBeenCalled();
  expect(shell.setDockVisible).toHaveBeenLastCalledWith(true);
  container.toggle();
  expect(shell.createWindow).toHaveBeenCalledTimes(2);
});

test.each([
  ['is being created', false],
  ['has been prepared', true],
])('a window that %s is shown only once its form is ready for typing', async (_, isPrepared) => {
  const { container, shell, windows, reportReady } = await createContainer();
  if (isPrepared) container.prepare();
  else container.open();
  await vi.advanceTimersByTimeAsync(0);
  expect(shell.createWindow).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ isShown: false }));
  const [window] = windows;
  window?.emit('ready-to-show');
  if (isPrepared) {
    expect(shell.messages.broadcast).not.toHaveBeenCalled();
    container.open();
  }
  expect(shell.messages.broadcast).toHaveBeenCalledExactlyOnceWith(DesktopIpcAction.NEW_TASK_MODAL_SHOW);
  expect(window?.show).not.toHaveBeenCalled();
  reportReady();
  expect(window?.show).toHaveBeenCalledOnce();
  expect(window?.focus).toHaveBeenCalledOnce();
  await vi.runAllTimersAsync();
  expect(window?.show).toHaveBeenCalledOnce();
});

test('a page that never reports its form is shown too, unless the window has been closed', async () => {
  const { container, windows } = await createContainer();
  container.open();
  await vi.advanceTimersByTimeAsync(0);
  const [window] = windows;
  window?.emit('ready-to-show');
  container.close();
  await vi.runAllTimersAsync();
  expect(window?.show).not.toHaveBeenCalled();
  container.open();
  await vi.runAllTimersAsync();
  expect(window?.show).toHaveBeenCalledOnce();
});

test('a prepared window whose page has crashed is created again when it is opened', async () => {
  const { container, windows, reportReady } = await createContainer();
  container.prepare();
  await vi.advanceTimersByTimeAsync(0);
  windows[0]?.emit('ready-to-show');
  windows[0]?.emit('crashed');
  container.open();
  await vi.advanceTimersByTimeAsync(0);
  windows[1]?.emit('ready-to-show');
  reportReady();
  expect(windows[1]?.show).toHaveBeenCalledOnce();
});
