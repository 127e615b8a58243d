/*
 * Sets up Japanese from moment's "ja" locale, registered as an import side effect, the shared
 * dotted time formats and the translated messages, with English as the fallback.
 */
import 'moment/locale/ja';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { dottedTimeFormatters as timeFormatters } from '../formatting/timeFormatters';

/**
 * The two member texts are equal because the noun does not change with number: 1 gives "1メンバー" and
 * 4 gives "4メンバー". Both keys are still needed, since dropping one would bring back English for
 * that form. No space is wanted between number and noun.
 */
export const importedMessages: TranslatedMessages = {
  'AddCardContentButton.third-party.box': 'Box',
  'AddCardContentButton.third-party.dropbox': 'Dropbox',
  'AddCardContentButton.third-party.google-drive': 'Google Drive',
  'AddCardContentButton.third-party.microsoft-onedrive': 'OneDrive',
  'BoardFormEditor.list.status.active': 'アクティブ',
  'BrowseBoardItem.member': '{count}メンバー',
  'BrowseBoardItem.member.plural': '{count}メンバー',
  'CalendarEventMenuAttendees.guests-size': 'ゲスト1名',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number}ゲスト',
};
