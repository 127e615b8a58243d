import moment from 'moment';
import { type ReactNode, useCallback, useMemo, useRef, useState } from 'react';
import type { I18nLocaleLoader } from './I18nLocaleLoader';
import { I18nLocaleContext } from './useI18nLocale';

interface I18nLocaleProviderProps {
  i18nLocaleLoader: I18nLocaleLoader;
  children?: ReactNode;
}

/** Holds the window's language and switches it. */
export function I18nLocaleProvider({ i18nLocaleLoader, children }: I18nLocaleProviderProps) {
  const [localeData, setLocaleData] = useState(i18nLocaleLoader.localeData);
  const [isChangeLanguageRunning, setIsRunning] = useState(false);
  // Two presses in a row see the same state.
  const isRunning = useRef(false);

  // Everything beneath already writes its dates while it renders.
  useMemo(() => moment.locale(localeData.locale), [localeData.locale]);

  const changeLanguage = useCallback(
    async (languageCode: string) => {
      if (isRunning.current) return;
      isRunning.current = true;
      setIsRunning(true);
      try {
        await i18nLocaleLoader.loadLanguageMessages({ languageCode, setAsDefault: true });
        setLocaleData(i18nLocaleLoader.localeData);
      } catch {
        // The loader has logged why.
        window.alert('Something went wrong, please try again');
      } finally {
        isRunning.current = false;
        setIsRunning(false);
      }
    },
    [i18nLocaleLoader],
  );

  const value = useMemo(
    () => ({ localeData, changeLanguage, isChangeLanguageRunning }),
    [localeData, changeLanguage, isChangeLanguageRunning],
  );
  return <I18nLocaleContext value={value}>{children}</I18nLocaleContext>;
}
