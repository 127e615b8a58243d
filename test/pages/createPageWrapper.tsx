/*
 * Builds the long-lived objects asynchronously, then returns a synchronous component that hands
 * them to the page through nested providers. Auth and the user's session storage come from one
 * bridge, so both work on the same fake desktop.
 */
import { type ReactNode, useLayoutEffect } from 'react';
import { createVelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { I18nProvider } from '../../src/i18n/I18nProvider';
import { englishLocaleData } from '../../src/i18n/locale/englishLocaleData';
import { I18nLocaleLoader } from '../../src/i18n/locale/I18nLocaleLoader';
import { AuthProviderMemo } from '../../src/pages/auth/AuthProviderMemo';
import { UserSessionStorage } from '../../src/pages/auth/UserSessionStorage';
import { UserSessionStorageProvider } from '../../src/pages/auth/UserSessionStorageProvider';
import { useClickMovingButton } from '../../src/pages/kit/hooks/useClickMovingButton';
import { MiniToastNotificationsProvider } from '../../src/pages/kit/toasts/MiniToastNotificationsProvider';
import type { FakeDesktop } from './FakeDesktop';
import { holdToasts } from './holdToasts';

/**
 * Creates a wrapper with what every screen needs: English messages, auth and toasts, and clicks that reach a button that
 * is still moving.
 */
export async function createPageWrapper(desktop: FakeDesktop) {
  const i18nLocaleLoader = await I18nLocaleLoader.create({ detectedLocale: 'en' });
  const bridge = createVelmoDesktopBridge(desktop);
  const auth = await bridge.createAuth(i18nLocaleLoader);
  // Takes the `auth` that the provider below also receives, so the storage and the screens refer
  // to the same session.
  const userSessionStorage = new UserSessionStorage({ auth, storage: bridge.storage });
  return ({ children }: { children?: ReactNode }) => {
    // The toasts are held once per mount, and the returned `release` runs as the effect's cleanup
    // on unmount. React calls it as a bare function, so it must not rely on `this`.
    useLayoutEffect(() => holdToasts().release, []);
    useClickMovingButton();
    return (
      <I18nProvider {...englishLocaleData}>
        <AuthProviderMemo auth={auth}>
          <UserSessionStorageProvider userSessionStorage={userSessionStorage}>
            <MiniToastNotificationsProvider>{children}</MiniToastNotificationsProvider>
          </UserSessionStorageProvider>
        </AuthProviderMemo>
      </I18nProvider>
    );
  };
}
