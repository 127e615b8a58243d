/**
 * Compares the whole locale, so 'ar' gives 'rtl' but 'ar-EG' gives 'ltr'.
 */
export type Direction = 'ltr' | 'rtl';

export function getLocaleDirection(locale: string): Direction {
  return locale === 'he' || locale === 'ar' ? 'rtl' : 'ltr';
}
