/*
 * Sets up Dutch with moment's "nl" locale, registered by an import that must stay although it
 * binds no name, the default time formats and the translated messages. English fills in for keys
 * that are not listed.
 */
import 'moment/locale/nl';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { timeFormatters } from '../formatting/timeFormatters';

/**
 * Tag pairs such as <terms>, <privacy> and <a> mark the stretch of text that gets special
 * treatment, so they must keep their names and stay closed when the sentence is reworded.
 * {newLine} is an ordinary placeholder, filled by the caller, not an escape sequence.
 * BoardRoute.archive.one has its 1 written in, while BoardRoute.archive.many needs {count}: 7
 * gives "de 7 voltooide taken".
 */
export const importedMessages: TranslatedMessages = {
  'ActivityDrawer.noActivity': 'Nog geen activiteit',
  'AddCardContentButton.third-party.box': 'Box',
  'AddCardContentButton.third-party.microsoft-onedrive': 'OneDrive',
  'AddChatComment.addComment': 'Een reactie toevoegen...',
  'AppLogin.tab.title.welcomeNewUser': 'Welkom bij Velmo',
  'AppLoginForgotPassword.email-sent': 'E-mail is verzonden, {newLine}Controleer je inbox alstublieft.',
  'AppLoginMainTabTerms.terms':
    'Door Velmo te gebruiken, accepteer je onze <terms>Servicevoorwaarden</terms> en <privacy>Privacybeleid</privacy>',
  'BoardRoute.archive.many': 'Weet u zeker dat u de {count} voltooide taken wilt archiveren?',
  'BoardRoute.archive.one': 'Weet je zeker dat je 1 voltooide taak wilt archiveren?',
  'BrowseBoardItem.member': '{count} lid',
  'BrowseBoardItem.member.plural': '{count} leden',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} gasten',
  'CardArchiveModal.title': 'Deze taak archiveren?',
  'CardRecurrenceText.weekly': 'Wekelijks herhalen op {isoWeekdays} om {time}',
  'ConnectAppleCalendarModal.listItem.navigate': 'Bezoek <a>Apple ID</a> en log in.',
};
