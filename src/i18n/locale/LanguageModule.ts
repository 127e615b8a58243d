import type { enLocale } from '../catalogs/enLocale';
import type { TimeFormatters } from '../formatting/timeFormatters';

/** Texts of one language. What it lacks shows in English. */
export type TranslatedMessages = Readonly<Partial<Record<keyof typeof enLocale, string>>>;

/** What each file in `catalogs` exports for its language. */
export interface LanguageModule {
  readonly importedMessages: TranslatedMessages;
  readonly timeFormatters: TimeFormatters;
}
