/*
 * Sets up Korean: moment's "ko" locale is registered by the bare import, the dotted time formats
 * are shared with other languages, and the messages replace the English texts that have the same
 * keys.
 */
import 'moment/locale/ko';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { dottedTimeFormatters as timeFormatters } from '../formatting/timeFormatters';

/**
 * Number forms follow two key patterns: a bare key with a ".plural" partner, and a ".one" and
 * ".other" pair. Keep each key's own pattern, as a changed suffix no longer matches its English
 * key. Both selection-title forms carry the same text and show no count, so the number selected
 * does not affect the wording.
 */
export const importedMessages: TranslatedMessages = {
  'AddCardContentButton.third-party.microsoft-onedrive': 'OneDrive',
  'AppHeader.notificationFilter.important': 'Important',
  'AppHeader.support.label': 'Support',
  'BoardFormEditor.list.status.active': '활성',
  'BrowseBoardItem.member': '{count} 구성원',
  'BrowseBoardItem.member.plural': '{count} 명의 구성원',
  'CalendarDay.viewMore': '+ {count} 개 더',
  'CalendarEventMenu.conference.phone.pin': 'PIN: {pin}',
  'CalendarEventMenuAttendees.guests-size': '게스트 1명',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} 게스트',
  'CardMultiselectionToolbar.selection-title.one': '선택한 작업',
  'CardMultiselectionToolbar.selection-title.other': '선택한 작업',
};
