/*
 * Sets up Hebrew through moment's "he" locale data, registered by the bare import, a variant of
 * the dotted time formats with its own first day of the week, and the translated messages. Texts
 * not listed fall back to English.
 */
import 'moment/locale/he';
import { dottedTimeFormatters, type TimeFormatters } from '../formatting/timeFormatters';
import type { TranslatedMessages } from '../locale/LanguageModule';

/**
 * ISO weekdays run from 1 for Monday to 7 for Sunday, so 7 makes the week start on Sunday; 0 is
 * not an ISO weekday. The property must follow the spread, or a value from dottedTimeFormatters
 * would replace it.
 */
export const timeFormatters: TimeFormatters = { ...dottedTimeFormatters, isoWeekStartDay: 7 };

/**
 * Strings are stored in reading order, but an editor may draw the right-to-left text with
 * placeholders and Latin words in other positions. Go by the order of the characters, not by their
 * place on the screen, when moving {spaceName} or {size, number}.
 */
export const importedMessages: TranslatedMessages = {
  'ActivityUpdate.inviteApproved': 'חבר צוות התווסף ל-workspace',
  'AddCardContentButton.third-party.box': 'Box',
  'AddCardContentButton.third-party.microsoft-onedrive': 'OneDrive',
  'AppLoginLoadingControl.loadingText': 'Getting things ready',
  'AppLoginTwoFactorCodeTab.codeValidity': 'הקוד תקף ל-10 דקות',
  'AppLoginTwoFactorCodeTab.verify': 'לאמת',
  'AppSidebarCreateCustomViewModal.dropDown.sources.option.allBoards': 'כל הבורדים מ- {spaceName}',
  'BoardFormEditor.list.header': '{boardName} טפסים',
  'BrowseBoards.subtitle': 'הצטרפו לבורדים שחשובים לכם',
  'CalendarEventMenu.conference.phone.pin': 'PIN: {pin}',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} אורחים',
};
