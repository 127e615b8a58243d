/*
 * Sets up Italian: importing moment's "it" data registers the locale, the shared dotted time
 * formats are re-exported as timeFormatters, and the translated messages take the place of the
 * English ones. The type import leaves nothing behind at run time, unlike the moment import.
 */
import 'moment/locale/it';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { dottedTimeFormatters as timeFormatters } from '../formatting/timeFormatters';

/**
 * Singular and plural are separate keys, and the text does not choose between them; the caller has
 * to. A count of 1 with the first member key gives "1 membro", and 4 with the plural key gives "4
 * membri". The singular guest text has its 1 written in and ignores any size.
 */
export const importedMessages: TranslatedMessages = {
  'AddCardContentButton.third-party.box': 'Box',
  'AddCardContentButton.third-party.dropbox': 'Dropbox',
  'AddCardContentButton.third-party.google-drive': 'Google Drive',
  'AddCardContentButton.third-party.microsoft-onedrive': 'OneDrive',
  'AppLoginNewUser.displayName.placeholder': 'Nome Completo',
  'AppLoginNewUser.password.placeHolder': 'Password',
  'BoardFormEditor.list.status.active': 'Attivo',
  'BrowseBoardItem.member': '{count} membro',
  'BrowseBoardItem.member.plural': '{count} membri',
  'CalendarEventMenu.conference.phone.pin': 'PIN: {pin}',
  'CalendarEventMenuAttendees.guests-size': '1 ospite',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} ospiti',
};
