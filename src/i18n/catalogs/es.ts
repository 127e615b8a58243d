/*
 * Sets up Spanish: moment's locale data, time formats and translated messages. The moment import
 * binds no name and works by its side effect, registering "es", so it must stay even though it
 * looks unused. Messages without an entry here fall back to enLocale.
 */
import 'moment/locale/es';
import { dottedTimeFormatters, type TimeFormatters } from '../formatting/timeFormatters';
import type { TranslatedMessages } from '../locale/LanguageModule';

/**
 * Both spreads matter. The inner one keeps the other dateYearless formats, which a plain
 * replacement object would drop, and copying leaves the shared dottedTimeFormatters unchanged for
 * the languages that re-export it. MM_DD_YY comes after the inner spread so that it wins. In
 * moment's tokens it puts the short month first, then the day without a leading zero, so the fifth
 * of a month ends in "5".
 */
export const timeFormatters: TimeFormatters = {
  ...dottedTimeFormatters,
  dateYearless: { ...dottedTimeFormatters.dateYearless, MM_DD_YY: 'MMM D' },
};

/**
 * The singular guest text has a fixed 1 and takes no value, while the plural formats {size,
 * number}: a size of 3 gives "3 invitados". The member texts take {count} in both forms.
 */
export const importedMessages: TranslatedMessages = {
  'AddCardContentButton.third-party.dropbox': 'Dropbox',
  'AddCardContentButton.third-party.google-drive': 'Google Drive',
  'BoardFormEditor.list.status.active': 'Activo',
  'BrowseBoardItem.member': '{count} miembro',
  'BrowseBoardItem.member.plural': '{count} miembros',
  'CalendarEventMenu.conference.phone.pin': 'PIN: {pin}',
  'CalendarEventMenuAttendees.guests-size': '1 invitado',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} invitados',
  'CardEditPane.dropHere': 'Deje los archivos adjuntos aquí',
};
