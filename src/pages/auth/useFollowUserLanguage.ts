import { useEffect, useRef } from 'react';
import { useI18nLocale } from '../../i18n/locale/useI18nLocale';
import { SUPPORTED_LANGUAGE_CODES } from '../../model/enums/SUPPORTED_LANGUAGE_CODES';
import { useAuthUserSettingsSelector } from './useAuthUserSettingsSelector';

const SETTING_NAMES = ['language'] as const;

/**
 * Switches the interface to the user's language: after signing in, and when it was changed on another device.
 * Each change is followed only once, so a language that can't be loaded isn't requested again and again.
 */
export function useFollowUserLanguage(): void {
  const { localeData, changeLanguage, isChangeLanguageRunning } = useI18nLocale();
  const language = useAuthUserSettingsSelector(SETTING_NAMES)?.language;
  const followed = useRef<string>(undefined);
  useEffect(() => {
    // A change that arrives while another language is loading is applied afterwards.
    if (isChangeLanguageRunning || language === followed.current) return;
    followed.current = language;
    const isSupported = SUPPORTED_LANGUAGE_CODES.some((code) => code === language);
    if (language && isSupported && language !== localeData.locale) void changeLanguage(language);
  }, [language, localeData.locale, changeLanguage, isChangeLanguageRunning]);
}
