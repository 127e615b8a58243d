import type { DesktopShell, ShellApp, Unsubscribe } from '../../../../platform/DesktopShell';
import { waitForSignInRedirect } from '../waitForSignInRedirect';
import { isAuthorizationRedirect } from './OpenIdClient';

export type SignInShell = Pick<DesktopShell, 'app' | 'createWindow'>;

/** macOS passes a URL to the running application. Windows starts a second instance with it. */
function onDeepLink(app: ShellApp, listener: (url: string) => void): Unsubscribe {
  const releases = [
    app.on('open-url', listener),
    app.on('second-instance', (commandLine) => listener(commandLine.at(-1) ?? '')),
  ];
  return () => {
    for (const release of releases) release();
  };
}

/**
 * Resolves with the provider's redirect to a custom URL scheme. The sign-in runs in the user's browser if the
 * system passes that scheme's URLs to the application, and otherwise in a window of its own.
 */
export async function waitForSchemeRedirect(
  shell: SignInShell,
  authorizationUrl: string,
  scheme: string,
): Promise<URL> {
  const isRedirect = (url: URL) => url.protocol === `${scheme}:` && isAuthorizationRedirect(url);
  const { app } = shell;
  if (!app.handlesScheme(scheme)) return waitForSignInRedirect(shell, authorizationUrl, isRedirect);

  let release: Unsubscribe | undefined;
  return new Promise<URL>((resolve, reject) => {
    release = onDeepLink(app, (url) => {
      if (URL.canParse(url) && isRedirect(new URL(url))) resolve(new URL(url));
    });
    void app.openExternal(authorizationUrl).then((isOpened) => {
      if (!isOpened) reject(new Error('The browser could not be opened'));
    });
  }).finally(() => release?.());
}
