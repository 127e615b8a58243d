/*
 * Supplies the Ukrainian texts of the app, passes on the shared time formatters and registers
 * moment's Ukrainian locale while loading. The messages are plain data without any logic: which ID
 * applies, for example the singular or the plural one, is decided by the code that looks it up,
 * and that code also provides the values for the gaps. The IDs are not the same set as in the
 * other catalogs, so finding an ID here doesn't show that another language has it. The moment
 * import must stay although it binds no name, since its effect is the registration.
 */
import 'moment/locale/uk';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { timeFormatters } from '../formatting/timeFormatters';

/**
 * The apostrophe in 'Член сім'ї {index}' is the reason for the double quotes around that string.
 * In the message syntax an apostrophe can also begin quoted text, but only directly before a
 * special character such as a brace; here a letter follows, so an index of 2 still gives 'Член
 * сім'ї 2'. Both forms of CardAttachments.aborted-upload have the same wording, yet they are
 * separate IDs and both are needed. CardMultiselectionToolbar.archive.body.one has no gap, while
 * body.other takes {count}.
 */
export const importedMessages: TranslatedMessages = {
  'AddCardContentButton.third-party.dropbox': 'Dropbox',
  'AddCardContentButton.third-party.microsoft-onedrive': 'OneDrive',
  'AddSection.title': 'Додати розділ',
  'AllowWebNotificationsNotificationBar.text':
    'Velmo потребує вашого дозволу, щоб <cta>увімкнути нагадування та сповіщення календаря</cta>',
  'AppAddTask.create-task': 'Створити завдання',
  'AppHeaderNotifications.button.notifications': 'Сповіщення',
  'AppHeaderSearch.buttons.search': 'Пошук',
  'AppLogin.tab.title.welcomeNewUser': 'Ласкаво просимо до Velmo',
  'AppLoginMainTabTerms.terms':
    'Використовуючи Velmo, ви приймаєте наші {newLine} <terms> Умови використання </terms> і <privacy> Політику конфіденційності </privacy>',
  'AppSidebarBoards.addNewBoardButton': 'Додати нову дошку',
  'AppSidebarCalendarItems.title': 'Календар',
  'AppSidebarCreateBoardModalContent.private-toggle.tooltip':
    'Коли дошку встановлено як приватну, {newLine} її можна переглядати або приєднуватися лише за запрошенням',
  'AppSidebarCreateCalendarModalContent.title': 'Створити список',
  'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option.task': 'завдання',
  'AppSidebarCreateCustomViewModal.title': 'Створити вигляд, упорядкований за',
  'AppSidebarSync.button.title':
    'Остання синхронізація {lastUpdateDateFormatted} о {lastUpdateTimeFormatted}',
  'AppSidebarSync.offline.title': 'Привіт, ти не в мережі',
  'AppSidebarSync.serverIsDown.title': 'Помилка синхронізації',
  'AppSidebarWorkspaceButton.add-shared-space': 'Додати спільний простір',
  'AppSidebarWorkspaceButton.add-space': 'Створити робочий простір',
  'AppSidebarWorkspaceButtonInviteFamily.familyMemberX': "Член сім'ї {index}",
  'ArchiveDrawerCards.confirmDelete.title': 'Видалити цю картку назавжди?',
  'BoardRoute.archive.many': 'Ви впевнені, що хочете архівувати {count} завершених завдань?',
  'BoardRoute.archive.one': 'Ви впевнені, що хочете архівувати 1 виконане завдання?',
  'BoardTeamMemberManager.no-result':
    '<b>{searchQuery}</b> не є членом {spaceName} Робочої області. <b>Ви можете запросити їх електронною поштою.</b> Після додавання вони матимуть доступ до всього спільного контенту в {spaceName}.',
  'BrowseBoardItem.member': '{count} учасник',
  'BrowseBoardItem.member.plural': '{count} учасників',
  'BrowseTemplatesList.all-templates': 'Всі шаблони',
  'BrowseTemplatesListItems.count-more': '+ ще {count}',
  'CalendarDay.viewMore': '+ ще {count}',
  'CalendarEventMenuAttendees.guests-size': '1 гість',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} гостей',
  'CalendarEventMenuAttendees.guests-status-waiting': '{waitingSize, number} очікує',
  'CalendarEventMenuAttendees.guests-status-yes': '{yesSize, number} так',
  'CardActivity.wanna-chat': 'Бажаєш поговорити!?',
  'CardArchiveModal.title': 'Архівувати це завдання?',
  'CardAttachments.aborted-upload': 'Завантаження вкладень скасовано.',
  'CardAttachments.aborted-upload.plural': 'Завантаження вкладень скасовано.',
  'CardDueDate.time-picker': 'Встановити термін виконання',
  'CardMultiselectionTagPicker.board-tags': 'ТЕГИ',
  'CardMultiselectionToolbar.addedToMyDay': 'Завдання додано до Мій День',
  'CardMultiselectionToolbar.archive.body.one': 'Ви впевнені, що хочете архівувати це завдання?',
  'CardMultiselectionToolbar.archive.body.other':
    'Ви впевнені, що хочете архівувати {count} обраних завдань?',
  'CardMultiselectionToolbar.pop-over.myday': 'Додати до Мій День',
  'CardMultiselectionToolbar.pop-over.reminder': 'Встановити термін виконання',
  'CardMultiselectionToolbar.pop-over.tags': 'Додавання або видалення тегів',
};
