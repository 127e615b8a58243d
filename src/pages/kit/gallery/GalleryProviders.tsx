/*
 * Nests the theme, locale and toast providers around the examples. `ModalRoot` is a sibling of the
 * examples but inside all three providers, because React context follows the tree: what it renders
 * gets the same theme, language and toasts as the examples.
 */
import type { ReactNode } from 'react';
import { I18nProvider } from '../../../i18n/I18nProvider';
import type { LocaleData } from '../../../i18n/locale/LocaleData';
import { type AppTheme, AppThemeContext } from '../hooks/AppThemeContext';
import { ModalRoot } from '../modals/ModalRoot';
import { MiniToastNotificationsProvider } from '../toasts/MiniToastNotificationsProvider';

interface GalleryProvidersProps {
  theme: AppTheme;
  localeData: LocaleData;
  children: ReactNode;
}

/** Provides the contexts that kit components expect from the application. */
export function GalleryProviders({ theme, localeData, children }: GalleryProvidersProps) {
  return (
    <AppThemeContext value={theme}>
      <I18nProvider {...localeData}>
        <MiniToastNotificationsProvider>
          {children}
          <ModalRoot />
        </MiniToastNotificationsProvider>
      </I18nProvider>
    </AppThemeContext>
  );
}
