/*
 * Supplies the Swedish texts of the app together with the time formatters and, as a side effect of
 * loading, moment's Swedish locale. The parts reach their users by different routes: the messages
 * and formatters are exports that a consumer has to pick up, while moment keeps its locale in
 * global state that no export reveals. Importing this module therefore changes what moment prints
 * elsewhere in the same window, even if the messages are never read. The export names are the same
 * as in the other catalogs, so renaming one here would break code that treats the languages alike.
 */
import 'moment/locale/sv';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { timeFormatters } from '../formatting/timeFormatters';

/**
 * Gaps are matched by name and not by position, so the Swedish word order is free:
 * CardRecurrenceText.monthly.onDay.plural puts {weekNumberText} and {weekday} before {interval},
 * where the Slovak text starts with the interval. A waitingSize of 3 turns guests-status-waiting
 * into '3 väntar', and the number format adds the locale's digit grouping to large values.
 * CalendarEventMenuAttendees.guests-size has its 1 in the text, but BrowseBoardItem.member still
 * takes {count}, so the two singular forms need different values. The IDs are sorted with capitals
 * before lower case, which puts useSyncExternalImport last.
 */
export const importedMessages: TranslatedMessages = {
  'ActivityUpdate.inviteApproved': 'Medlem tillagd i arbetsytan',
  'AddSection.title': 'Lägg till sektion',
  'AllowWebNotificationsNotificationBar.text':
    'Velmo behöver ditt tillstånd för att <cta>aktivera påminnelser och kalenderaviseringar</cta>',
  'AppAddTask.create-task': 'Skapa uppgift',
  'AppHeaderNotifications.button.notifications': 'Aviseringar',
  'AppHeaderSearch.buttons.search': 'Sök',
  'AppHeaderSearch.searchGroups.lists': 'Listor',
  'AppHeaderUpdatePromptLayout.text': 'Ny version tillgänglig, <cta>klicka här för att uppdatera</cta>',
  'AppLogin.tab.title.welcomeNewUser': 'Välkommen till Velmo',
  'AppLoginForgotPassword.email-sent': 'E-post har skickats, {newLine}Vänligen kontrollera din inkorg.',
  'AppLoginNewUser.displayName.placeholder': 'Fullständiga Namn',
  'AppLoginTwoFactorCodeTab.subHeader':
    'Ange verifieringskoden som vi just skickade till din e-postadress {email}',
  'AppSidebarCalendarItems.title': 'Kalender',
  'AppSidebarCreateBoardModalContent.create-first-board': 'Skapa din första tavla',
  'AppSidebarCreateBoardModalContent.private-toggle.tooltip':
    'När en tavla ställs in som privat,{newLine}kan den bara ses eller anslutas via inbjudan',
  'AppSidebarSync.button.title': 'Senast synkad den {lastUpdateDateFormatted} kl {lastUpdateTimeFormatted}',
  'AppSidebarSync.serverIsDown.title': 'Synkronisering misslyckades',
  'AppSidebarUserChangeEmailModal.error.email_exists': 'E-post finns redan',
  'AppSidebarWorkspaceButton.add-shared-space': 'Lägg till delad yta',
  'AppSidebarWorkspaceButton.add-space': 'Skapa arbetsyta',
  'AppSidebarWorkspaceButtonInviteFamily.heading': '✔ Familjeutrymme har skapats',
  'ArchiveDrawerCards.noCards': 'Inga arkiverade kort hittades',
  'BoardNotificationsModal.header': '{boardName} Aviseringar',
  'BoardRoute.archive.many': 'Är du säker på att du vill arkivera de {count} slutförda uppgifterna?',
  'BoardRoute.archive.one': 'Är du säker på att du vill arkivera 1 slutförd uppgift?',
  'BoardTeamMemberManager.no-result':
    '<b>{searchQuery}</b> är inte medlem i {spaceName} arbetsutrymme. <b>Du kan bjuda in dem via e-post.</b> När de har lagts till kommer de att ha tillgång till allt delat innehåll i {spaceName}.',
  'BoardTeamMemberManager.yourself': 'Du är redan i detta arbetsutrymme',
  'BrowseBoardItem.error-sole-admin':
    'Du är den enda administratören för denna tavla. Vänligen lägg till en annan administratör innan du lämnar.',
  'BrowseBoardItem.member': '{count} medlem',
  'BrowseBoardItem.member.plural': '{count} medlemmar',
  'BrowseBoards.searchBoard.placeholder': 'Hitta en bräda',
  'CalendarDay.viewMore': '+{count} mer',
  'CalendarEventMenuAttendees.guests-size': '1 gäst',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} gäster',
  'CalendarEventMenuAttendees.guests-status-waiting': '{waitingSize, number} väntar',
  'CalendarSidebar.noDueDate': 'Inget förfallodatum',
  'CardArchiveModal.title': 'Arkivera denna uppgift?',
  'CardAttachments.aborted-upload': 'Filbilagan har avbrutits.',
  'CardMultiselectionSectionPicker.title': 'Flytta till avsnitt:',
  'CardMultiselectionToolbar.pop-over.myday': 'Lägg till i min dag',
  'CardMultiselectionToolbar.pop-over.tags': 'Lägg till eller ta bort taggar',
  'CardRecurrenceModal.footer':
    'En ny uppgift kommer att skapas när {trigger}, under avsnittet {section}, som innehåller {fieldsToDuplicate}',
  'CardRecurrenceModal.footer.all-data': 'alla data',
  'CardRecurrenceModal.footer.tag-changed-to': 'tagg ändrad till {tag}',
  'CardRecurrenceText.monthly.onDay.plural':
    'Upprepa på {weekNumberText} {weekday} varje {interval} månad kl. {time}',
  'CardRecurrenceText.weekly.plural': 'Upprepa varje {interval} vecka på {isoWeekdays} kl {time}',
  'ConfirmCardCheckedModal.content':
    'Den här uppgiften har aktiva deluppgifter. Är du säker på att du vill markera den som klar?',
  'ConnectAppleCalendarModal.listItem.navigate': 'Besök <a>Apple ID</a> och logga in.',
  'CreateCheckListTooltipContent.name-placeholder': 'Checklista namn',
  'CreateEditBoardTemplateModal.title.create': 'Spara som mall',
  'useSyncExternalImport.import-success': 'Importerat framgångsrikt',
};
