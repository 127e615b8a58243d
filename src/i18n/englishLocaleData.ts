import type { LocaleData } from './LocaleData';
import { localStrings } from './localStrings';
import { timeFormatters } from './timeFormatters';

/** `<I18nProvider {...englishLocaleData}>` shows a component in English. */
export const englishLocaleData: LocaleData = { locale: 'en', messages: localStrings, timeFormatters };
