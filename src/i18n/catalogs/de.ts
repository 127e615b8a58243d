/*
 * Registers moment's German locale on import and exports the German texts, with the dotted time
 * formatters under the name that the other catalogs use.
 */
import 'moment/locale/de';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { dottedTimeFormatters as timeFormatters } from '../formatting/timeFormatters';

/**
 * The singular guest text contains a fixed 1, while the plural formats `size` by locale: 1000
 * gives `1.000 Gäste`. The caller chooses between the two IDs.
 */
export const importedMessages: TranslatedMessages = {
  'AddCardContentButton.third-party.dropbox': 'Dropbox',
  'AddCardContentButton.third-party.google-drive': 'Google Drive',
  'AddCardContentButton.third-party.microsoft-onedrive': 'OneDrive',
  'AppSidebarCreateCalendarModalContent.title': 'Name dieser Liste',
  'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option.person': 'Person',
  'AppSidebarWorkspaceButtonInviteFamily.you': 'Du',
  'BoardFormEditor.list.status.active': 'Aktiv',
  'BrowseBoardItem.member': '{count} Mitglied',
  'BrowseBoardItem.member.plural': '{count} Mitglieder',
  'CalendarEventMenu.conference.phone.pin': 'PIN: {pin}',
  'CalendarEventMenuAttendees.guests-size': '1 Gast',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} Gäste',
};
