import type { LanguageCode } from '../model/enums/LanguageCode';
import type { Messages } from './MessageId';
import type { TimeFormatters } from './timeFormatters';

/** The language in force. A change of language brings a new object. */
export interface LocaleData {
  readonly messages: Messages;
  readonly locale: LanguageCode;
  readonly timeFormatters: TimeFormatters;
}
