import type { LanguageCode } from '../../model/enums/LanguageCode';
import type { TimeFormatters } from '../formatting/timeFormatters';
import type { Messages } from '../MessageId';

/** The language in force. A change of language brings a new object. */
export interface LocaleData {
  readonly messages: Messages;
  readonly locale: LanguageCode;
  readonly timeFormatters: TimeFormatters;
}
