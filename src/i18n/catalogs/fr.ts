/*
 * Sets up French by registering moment's "fr" locale as an import side effect, offering the shared
 * dotted time formats under the common export name timeFormatters, and listing the translated
 * messages. The formats are the same object that other languages re-export, so a change made to it
 * for French would reach them too.
 */
import 'moment/locale/fr';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { dottedTimeFormatters as timeFormatters } from '../formatting/timeFormatters';

/**
 * An entry present here is used instead of the English text, even where both read the same, as
 * with product names. The plural member text joins number and noun with a no-break space, written
 * as an escape because it would look like an ordinary space in the source. With a count of 5, "5"
 * and "membres" therefore stay on one line.
 */
export const importedMessages: TranslatedMessages = {
  'AddCardContentButton.third-party.box': 'Box',
  'AddCardContentButton.third-party.dropbox': 'Dropbox',
  'AddCardContentButton.third-party.google-drive': 'Google Drive',
  'AddCardContentButton.third-party.microsoft-onedrive': 'OneDrive',
  'AppHeaderProductUpdateBannerLayout.modal-title': 'Quoi de neuf?',
  'AppLoginExistingUser.button.forgotPassword': 'Mot de passe oublié ?',
  'AppLoginNewUser.button.createAccount': 'Create Account',
  'AppSidebarCreateCustomViewModal.dropDown.sources.label': 'Sources',
  'ArchiveDrawer.tabs.sections': 'Sections',
  'BoardFormEditor.list.formLink': 'Lien : {link}',
  'BoardFormEditor.list.status.active': 'Actif',
  'BoardNotificationsModal.header': '{boardName} Notifications',
  'BoardNotificationsModal.multipleValues': 'Multiple',
  'BrowseBoardItem.member.plural': '{count}\u00a0membres',
  'CalendarEventMenu.conference.phone.pin': 'PIN: {pin}',
  'CalendarEventMenuAttendees.guests-size': '1 invité',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} invités',
};
