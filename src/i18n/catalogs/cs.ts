/*
 * Registers moment's Czech locale on import and exports the Czech texts with the standard time
 * formatters.
 */
import 'moment/locale/cs';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { timeFormatters } from '../formatting/timeFormatters';

/**
 * `#` stands for the number: 1 hour gives `Odložit o 1 hodinu`, and 5 hours give `Odložit o 5
 * hodin`.
 */
export const importedMessages: TranslatedMessages = {
  'AppSidebarSync.offline.title': 'Hej, jsi offline',
  '_.buttons.snooze-for-hours': 'Odložit o {hours, plural, one {# hodinu} other {# hodin}}',
  '_.buttons.snooze-for-minutes': 'Odložit o {minutes, plural, one {# minutu} other {# minut}}',
  '_.ordinal': '{value, selectordinal, one {#-ní} two {#-hý} few {#-tí} other {#-tý} }',
};
