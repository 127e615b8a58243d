import { AuthStatusCode } from '../../../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../../model/errors/VelmoAuthError';
import type { DesktopShell } from '../../../platform/DesktopShell';

export type WindowOpener = Pick<DesktopShell, 'createWindow'>;

const SIZE = { width: 600, height: 630 };

/**
 * Opens a provider's sign-in page in a window that has no bridge and no existing cookies. Resolves with the
 * first URL that `isRedirect` accepts, without loading it. Closing the window rejects with `ABORTED_BY_USER`.
 */
export async function waitForSignInRedirect(
  shell: WindowOpener,
  url: string,
  isRedirect: (url: URL) => boolean,
): Promise<URL> {
  const window = await shell.createWindow({
    url,
    title: 'Velmo - Login',
    ...SIZE,
    minWidth: SIZE.width,
    minHeight: SIZE.height,
    isShown: false,
    isAlwaysOnTop: true,
    isOwnPage: false,
  });
  return new Promise((resolve, reject) => {
    window.on('ready-to-show', () => {
      window.show();
      window.focus();
    });
    window.on('closed', () =>
      reject(new VelmoAuthError(AuthStatusCode.ABORTED_BY_USER, 'The sign-in window was closed by the user')),
    );
    window.setNavigationRule((next) => {
      const nextUrl = new URL(next);
      if (!isRedirect(nextUrl)) return true;
      resolve(nextUrl);
      window.destroy();
      return false;
    });
  });
}
