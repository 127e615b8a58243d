/*
 * Registers moment's Danish locale on import and exports the Danish texts with the standard time
 * formatters.
 */
import 'moment/locale/da';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { timeFormatters } from '../formatting/timeFormatters';

/**
 * Tags such as `<terms>` and `<privacy>` must match the English text, or the catalog test fails.
 * Singular and plural members have separate IDs, so the caller chooses the form, not the message.
 */
export const importedMessages: TranslatedMessages = {
  'AppLogin.tab.title.welcomeNewUser': 'Velkommen til Velmo',
  'AppLoginEmailChecker.errors.unknown': 'Der opstod en fejl. Prøv venligst igen.',
  'AppLoginMainTabTerms.terms':
    'Ved at bruge Velmo accepterer du vores <terms>Servicevilkår</terms> og <privacy>Privatlivspolitik</privacy>',
  'AppLoginNewUser.button.createAccount': 'Opret konto',
  'BrowseBoardItem.member': '{count} medlem',
  'BrowseBoardItem.member.plural': '{count} medlemmer',
  'CardArchiveModal.content': 'Er du sikker på, at du vil arkivere denne opgave?',
  'NewTaskModal.task.title.placeholder': 'Jeg vil gerne...',
  'TaskAlertReminderText.recurrence.daily': 'Hver dag kl. {time}',
  'TaskAlertReminderText.recurrence.monthly.onDay.weekNumber.1': '1.',
};
