import type { ShellWindow } from '../../platform/DesktopShell';

/** Closing hides the window, so that the application goes on in the background. */
export function installCloseGuard(window: ShellWindow, mayClose: () => boolean = () => false): () => void {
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
