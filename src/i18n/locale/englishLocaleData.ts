import { timeFormatters } from '../formatting/timeFormatters';
import type { LocaleData } from './LocaleData';
import { localStrings } from './localStrings';

/** Use `<I18nProvider {...englishLocaleData}>` to render a component in English. */
export const englishLocaleData: LocaleData = { locale: 'en', messages: localStrings, timeFormatters };
