/*
 * Sets up Hungarian: the bare import registers moment's "hu" locale, the default time formats are
 * passed on unchanged, and the messages override the English fallback key by key.
 */
import 'moment/locale/hu';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { timeFormatters } from '../formatting/timeFormatters';

/**
 * Names in braces must stay as in the English text, since values are matched by name. Only the
 * words around them are translated: a {pin} of 1234 gives "PIN-kód: 1234".
 */
export const importedMessages: TranslatedMessages = {
  'AddCardContentButton.third-party.box': 'Box',
  'AppHeaderNotifications.noUpdates': 'Kész vagy!',
  'AppLogin.visual.title': 'Szervezz meg mindent',
  'CalendarEventMenu.conference.phone.pin': 'PIN-kód: {pin}',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} vendégek',
  'CheckListHeader.menu.showCheckedItems': 'Jelölt elemek megjelenítése',
};
