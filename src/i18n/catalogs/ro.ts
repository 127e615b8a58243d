/*
 * Supplies the Romanian texts of the app and the time formatters that go with them. Importing the
 * module has a side effect as well: the bare moment import registers the Romanian month names, day
 * names and date patterns with moment, and makes them moment's current global locale. Nothing here
 * uses a result of that import, so it looks removable, but without it this module would no longer
 * give moment its Romanian data. The type import vanishes at compile time and only checks the
 * shape of the catalog. Messages are found by ID, and the code that formats them fills their gaps.
 */
import 'moment/locale/ro';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { timeFormatters } from '../formatting/timeFormatters';

/**
 * The keys are message IDs shared with the code, so only the values are Romanian. Names in braces
 * and tag names belong to the code too: {count} or the cta tag keeps its spelling, while its place
 * in the sentence may change. Singular and plural are separate IDs: with a count of 5,
 * BoardRoute.archive.many reads 'cele 5 sarcini finalizate', while BoardRoute.archive.one has its
 * 1 written in the text and needs no value. CardRecurrenceModal.footer is a whole sentence with
 * three gaps, whereas footer.assignees, footer.checklists and footer.tags are lower-case fragments
 * that read well within a sentence.
 */
export const importedMessages: TranslatedMessages = {
  'ActivityUpdate.inviteApproved': 'Membru adăugat la spațiul de lucru',
  'AddSection.title': 'Adaugă secțiune',
  'AllowWebNotificationsNotificationBar.text':
    'Velmo are nevoie de permisiunea ta pentru a <cta>activa notificările de memento și calendar</cta>',
  'AppAddTask.create-task': 'Creează sarcină',
  'AppHeaderSearch.buttons.search': 'Căutare',
  'AppHeaderSearch.searchGroups.boards': 'Tablouri',
  'AppHeaderSearch.searchGroups.lists': 'Liste',
  'AppHeaderSearch.searchGroups.tasks': 'Sarcini',
  'AppLoginForgotPassword.email-sent':
    'Emailul a fost trimis, {newLine}Vă rugăm să verificați căsuța dvs. poștală.',
  'AppLoginMainTabTerms.terms':
    'Folosind Velmo, accepți <terms>Termenii și condițiile</terms> și <privacy>Politica de confidențialitate</privacy> noastre',
  'AppLoginTwoFactorCodeTab.codeValidity': 'Codul este valabil timp de 10 minute',
  'AppSidebarBoards.addNewBoardButton': 'Adaugă tablă nouă',
  'AppSidebarCalendarItems.collapse': 'Restrânge calendarele',
  'AppSidebarCreateBoardModalContent.private-toggle.tooltip':
    'Când un panou este setat ca privat,{newLine}poate fi vizualizat sau alăturat doar prin invitație',
  'AppSidebarSync.button.title':
    'Ultima sincronizare pe {lastUpdateDateFormatted} la {lastUpdateTimeFormatted}',
  'AppSidebarSync.serverIsDown.title': 'Sincronizare eșuată',
  'AppSidebarWorkspaceButton.add-shared-space': 'Adaugă spațiu partajat',
  'ArchiveDrawer.tabs.cards': 'Sarcini',
  'ArchiveDrawer.title': 'Arhivat',
  'ArchiveDrawerCards.confirmDelete.title': 'Șterge definitiv această carte?',
  'ArchiveDrawerCards.noCards': 'Nu s-au găsit carduri arhivate',
  'BoardRoute.archive.many': 'Ești sigur că vrei să arhivezi cele {count} sarcini finalizate?',
  'BoardRoute.archive.one': 'Ești sigur că vrei să arhivezi 1 sarcină finalizată?',
  'BoardTeamMemberManager.no-result':
    '<b>{searchQuery}</b> nu este membru al spațiului de lucru {spaceName}. <b>Puteți să-i invitați prin e-mail.</b> Odată ce au fost adăugați, vor avea acces la tot conținutul partajat din {spaceName}.',
  'BrowseBoardItem.member': '{count} membru',
  'BrowseBoardItem.member.plural': '{count} membri',
  'BrowseBoards.messages.no-board': 'Nu a fost găsit niciun panou',
  'BrowseTemplates.emptySearch':
    'Ne pare rău, nu există rezultate pentru „{term}”. Iată cele mai populare șabloane ale noastre',
  'BrowseTemplatesList.all-templates': 'Toate șabloanele',
  'BrowseTemplatesListItems.count-more': '+ {count} mai multe',
  'CalendarDay.viewMore': '+{count} mai mult',
  'CalendarEventMenuAttendees.guests-size': '1 oaspete',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} oaspeți',
  'CardArchiveModal.content': 'Ești sigur că vrei să arhivezi această sarcină?',
  'CardArchiveModal.title': 'Arhivați această sarcină?',
  'CardDueDate.time-picker': 'Setează ora de expirare',
  'CardEditPane.time-sheet': 'Pontaj',
  'CardMultiselectionToolbar.addedToMyDay': 'Sarcini adăugate la ziua mea!',
  'CardMultiselectionToolbar.pop-over.reminder': 'Setați data scadenței',
  'CardMultiselectionToolbar.selection-title.one': 'Sarcină selectată',
  'CardMultiselectionToolbar.selection-title.other': 'Sarcini selectate',
  'CardRecurrenceModal.footer':
    'O sarcină nouă va fi creată odată {trigger}, sub secțiunea {section}, conținând {fieldsToDuplicate}',
  'CardRecurrenceModal.footer.assignees': 'persoane desemnate',
  'CardRecurrenceModal.footer.checklists': 'liste de verificare',
  'CardRecurrenceModal.footer.tags': 'etichete',
  'CardRecurrenceModal.selected': '{count} selectat',
  'CardRecurrenceText.weekly.plural': 'Repetați în fiecare {interval} săptămâni în {isoWeekdays} la {time}',
  'ConnectAppleCalendarModal.listItem.navigate': 'Vizitează <a>Apple ID</a> și conectează-te.',
  'ConnectAppleCalendarModal.placeholder.appleId': 'ID Apple',
  'CreateEditBoardTemplateModal.name.placeholder': 'Nume template',
};
