import type { enLocale } from '../catalogs/enLocale';
import type { TimeFormatters } from '../formatting/timeFormatters';

/** The messages of one language. Missing messages fall back to English. */
export type TranslatedMessages = Readonly<Partial<Record<keyof typeof enLocale, string>>>;

/** The exports of each language file in `catalogs`. */
export interface LanguageModule {
  readonly importedMessages: TranslatedMessages;
  readonly timeFormatters: TimeFormatters;
}
