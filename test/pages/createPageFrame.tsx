/*
 * Prepares the locale loader and the auth object once, then returns a component that wraps its
 * children in the providers.
 */
import type { ReactNode } from 'react';
import { createVelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { englishLocaleData } from '../../src/i18n/englishLocaleData';
import { I18nLocaleLoader } from '../../src/i18n/I18nLocaleLoader';
import { I18nProvider } from '../../src/i18n/I18nProvider';
import { AuthProviderMemo } from '../../src/pages/auth/AuthProviderMemo';
import { MiniToastNotificationsProvider } from '../../src/pages/kit/overlays/MiniToastNotificationsProvider';
import type { FakeDesktop } from './FakeDesktop';

/** What stands around every screen: English texts, toasts and the session of the given desktop. */
export async function createPageFrame(desktop: FakeDesktop) {
  // The locale is fixed, so the texts that tests look for don't depend on the browser's language.
  const i18nLocaleLoader = await I18nLocaleLoader.create({ detectedLocale: 'en' });
  const auth = await createVelmoDesktopBridge(desktop).createAuth(i18nLocaleLoader);
  // `auth` is created outside the component, so rendering again keeps the same session object
  // instead of starting over.
  return ({ children }: { children?: ReactNode }) => (
    <I18nProvider {...englishLocaleData}>
      <AuthProviderMemo auth={auth}>
        <MiniToastNotificationsProvider>{children}</MiniToastNotificationsProvider>
      </AuthProviderMemo>
    </I18nProvider>
  );
}
