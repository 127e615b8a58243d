import type { LanguageCode } from '../../model/enums/LanguageCode';
import type { TimeFormatters } from '../formatting/timeFormatters';
import type { Messages } from '../MessageId';

/** The messages and formats of the current language. Changing the language replaces the whole object. */
export interface LocaleData {
  /** Missing messages fall back to English. */
  readonly messages: Partial<Messages>;
  readonly locale: LanguageCode;
  readonly timeFormatters: TimeFormatters;
}
