import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { DesktopShell, ShellWindow } from '../../platform/DesktopShell';

/** In milliseconds after the page has loaded. It is only reached if the page fails or the computer is very busy. */
const RENDER_TIMEOUT = 5000;

/**
 * Calls `listener` once the window's page has rendered its content, which takes some time after "ready-to-show". A page
 * that doesn't report this is shown as well, so that the user sees the window that was requested.
 */
export function onceRendered(
  { messages }: Pick<DesktopShell, 'messages'>,
  window: ShellWindow,
  listener: () => void,
): void {
  let timer: NodeJS.Timeout | undefined;
  const stop = () => {
    clearTimeout(timer);
    for (const release of releases) release();
  };
  const finish = () => {
    stop();
    listener();
  };
  const releases = [
    messages.onSend(DesktopIpcAction.RENDERED, (sender) => {
      if (sender === window) finish();
    }),
    window.on('ready-to-show', () => {
      timer = setTimeout(finish, RENDER_TIMEOUT);
    }),
    window.on('closed', stop),
  ];
}
