/*
 * Sets up Polish: the bare import registers moment's "pl" locale, the default time formats are
 * passed through, and a longer list of messages replaces the English texts key by key. Keys that
 * are not in the list show English, so the list can grow one entry at a time. Dates inside
 * messages arrive as ready text, as in AppSidebarSync.button.title, where both the date and the
 * time are plain placeholders without a format of their own.
 */
import 'moment/locale/pl';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { timeFormatters } from '../formatting/timeFormatters';

/**
 * Some entries are fragments, in lower case and without a full stop, so that they can stand inside
 * a sentence; the CardRecurrenceModal.footer.* texts and "ostatni dzień" are such. Capitals or
 * punctuation added there would end up mid-sentence. The 12months option takes its number from
 * {count}, not from its key: 12 gives "Następne 12 miesięcy", with a noun form that is fixed and
 * suits 12 but not 2. In the private-toggle tooltip no space surrounds {newLine}, so its value
 * alone separates the clauses. The tags <b>, <cta>, <terms>, <privacy> and <a> must stay paired.
 */
export const importedMessages: TranslatedMessages = {
  'ActivityUpdate.inviteApproved': 'Członek dodany do obszaru roboczego',
  'AddCardContentButton.third-party.microsoft-onedrive': 'OneDrive',
  'AddSection.title': 'Dodaj sekcję',
  'AllowWebNotificationsNotificationBar.text':
    'Velmo potrzebuje Twojej zgody, aby <cta>włączyć przypomnienia i powiadomienia z kalendarza</cta>',
  'AppAddTask.create-task': 'Utwórz zadanie',
  'AppHeaderNotifications.button.notifications': 'Powiadomienia',
  'AppLogin.tab.title.welcomeNewUser': 'Witaj w Velmo!',
  'AppLoginForgotPassword.email-sent':
    'E-mail został wysłany, {newLine}Proszę sprawdzić swoją skrzynkę odbiorczą.',
  'AppLoginMainTabTerms.terms':
    'Korzystając z Velmo, akceptujesz nasze <terms> Warunki korzystania </terms> i <privacy> Politykę prywatności </privacy>',
  'AppLoginTwoFactorCodeTab.codeValidity': 'Kod jest ważny przez 10 minut',
  'AppLoginTwoFactorCodeTab.subHeader':
    'Wprowadź kod weryfikacyjny, który właśnie wysłaliśmy na Twój adres e-mail {email}',
  'AppLoginTwoFactorCodeTab.verify': 'Sprawdzać',
  'AppSidebarBoards.addNewBoardButton': 'Dodaj nową tablicę',
  'AppSidebarCalendarItems.title': 'Kalendarz',
  'AppSidebarCreateBoardModalContent.private-toggle.tooltip':
    'Gdy tablica jest ustawiona jako prywatna,{newLine}można ją oglądać lub dołączyć do niej tylko na zaproszenie',
  'AppSidebarCreateCalendarModalContent.title': 'Utwórz listę',
  'AppSidebarCreateCustomViewModal.dropDown.duration.option.12months': 'Następne {count} miesięcy',
  'AppSidebarCreateCustomViewModal.title': 'Utwórz widok uporządkowany według',
  'AppSidebarSync.button.title':
    'Ostatnia synchronizacja {lastUpdateDateFormatted} o {lastUpdateTimeFormatted}',
  'AppSidebarSync.serverIsDown.title': 'Błąd synchronizacji',
  'AppSidebarWorkspaceButton.add-space': 'Utwórz obszar roboczy',
  'AppSidebarWorkspaceButtonInviteFamily.heading': '✔ Utworzono przestrzeń rodzinną',
  'ArchiveDrawer.title': 'Zarchiwizowane',
  'ArchiveDrawerCards.confirmDelete.title': 'Na stałe usunąć tę kartę?',
  'BoardRoute.archive.many': 'Czy na pewno chcesz zarchiwizować {count} ukończone zadania?',
  'BoardRoute.archive.one': 'Czy na pewno chcesz zarchiwizować 1 ukończone zadanie?',
  'BoardTeamMemberManager.no-result':
    '<b>{searchQuery}</b> nie jest członkiem obszaru roboczego {spaceName}. <b>Możesz ich zaprosić e-mailem.</b> Po dodaniu, będą mieli dostęp do wszystkich udostępnionych treści w {spaceName}.',
  'BoardTeamMemberManager.notAllowed':
    'Ta akcja nie jest dozwolona. Proszę skontaktować się z administratorem swojej przestrzeni roboczej.',
  'BrowseBoardItem.error-sole-admin':
    'Jesteś jedynym administratorem tej tablicy. Dodaj innego administratora przed odejściem.',
  'BrowseBoardItem.member': '{count} członek',
  'BrowseBoardItem.member.plural': '{count} członkowie',
  'BrowseTemplates.title': 'Przeglądaj szablony',
  'CalendarEventMenuAttendees.guests-size': '1 gość',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} gości',
  'CalendarSidebar.noDueDate': 'Brak określonego terminu',
  'CardEditPane.dropHere': 'Upuść załączniki tutaj',
  'CardEditPane.time-sheet': 'Karta czasu pracy',
  'CardMultiselectionToolbar.archive.body.other':
    'Czy na pewno chcesz zarchiwizować {count} wybranych zadań?',
  'CardMultiselectionToolbar.pop-over.myday': 'Dodaj do mojego dnia',
  'CardMultiselectionToolbar.pop-over.tags': 'Dodaj lub usuń tagi',
  'CardRecurrenceModal.customFields': 'Pola niestandardowe',
  'CardRecurrenceModal.footer':
    'Nowe zadanie zostanie utworzone, gdy {trigger}, w sekcji {section}, zawierającej {fieldsToDuplicate}',
  'CardRecurrenceModal.footer.assignees': 'osoby przypisane',
  'CardRecurrenceModal.footer.moves-to-section': 'zadanie przechodzi do {section}',
  'CardRecurrenceModal.footer.tags': 'etykiety',
  'CardRecurrenceText.daily.plural': 'Powtarzaj co {interval} dni',
  'CardRecurrenceText.monthly.onDate': 'Powtarzaj każdego miesiąca {day} o {time}',
  'CardRecurrenceText.monthly.onDate.last-day': 'ostatni dzień',
  'CardRecurrenceText.monthly.onDay.plural':
    'Powtórz w {weekNumberText} {weekday} każdego {interval} miesiąca o {time}',
  'ConfirmCardCheckedModal.content':
    'To zadanie ma aktywne podzadania. Czy na pewno chcesz je oznaczyć jako wykonane?',
  'ConnectAppleCalendarModal.listItem.navigate': 'Odwiedź <a>Apple ID</a> i zaloguj się.',
  'CreateCheckListTooltipContent.name-placeholder': 'Nazwa listy kontrolnej',
  'CreateEditBoardTemplateModal.name.placeholderWithBoard': 'Nazwa szablonu {boardName}',
};
