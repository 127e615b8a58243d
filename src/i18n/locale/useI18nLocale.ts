import { createContext, useContext } from 'react';
import type { LocaleData } from './LocaleData';

export interface I18nLocale {
  localeData: LocaleData;
  /** Changes this window's language and stores it for windows that open later. */
  changeLanguage(languageCode: string): Promise<void>;
  isChangeLanguageRunning: boolean;
}

export const I18nLocaleContext = createContext<I18nLocale | null>(null);

export function useI18nLocale(): I18nLocale {
  const locale = useContext(I18nLocaleContext);
  if (!locale) throw new Error('useI18nLocale(): there is no I18nLocaleProvider above this component');
  return locale;
}
