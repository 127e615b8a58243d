import moment from 'moment';
import { type ReactNode, useCallback, useMemo, useRef, useState } from 'react';
import type { I18nLocaleLoader } from './I18nLocaleLoader';
import { I18nLocaleContext } from './useI18nLocale';

interface I18nLocaleProviderProps {
  i18nLocaleLoader: I18nLocaleLoader;
  children?: ReactNode;
}

export function I18nLocaleProvider({ i18nLocaleLoader, children }: I18nLocaleProviderProps) {
  const [localeData, setLocaleData] = useState(i18nLocaleLoader.localeData);
  const [isChangeLanguageRunning, setIsRunning] = useState(false);
  // A ref is needed as well, because two quick clicks would both read the state of the same render.
  const isRunning = useRef(false);

  // This runs during render, not in an effect, because the children format dates while they render.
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
        // The loader has already logged the error.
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
