import type { ShellWindow } from '../../platform/DesktopShell';

/** Hides the window instead of closing it, so that the application keeps running in the background. */
export function installCloseGuard(window: ShellWindow, mayClose: () => boolean): () => void {
  return window.on('close', (event) => {
    if (mayClose()) return;
    event.preventDefault();
    if (!window.isFullScreen) {
      window.hide();
      return;
    }
    const off = window.on('leave-full-screen', () => {
      off();
      window.hide();
    });
    window.setFullScreen(false);
  });
}
