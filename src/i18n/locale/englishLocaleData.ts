import { timeFormatters } from '../formatting/timeFormatters';
import type { LocaleData } from './LocaleData';
import { localStrings } from './localStrings';

/** `<I18nProvider {...englishLocaleData}>` shows a component in English. */
export const englishLocaleData: LocaleData = { locale: 'en', messages: localStrings, timeFormatters };
