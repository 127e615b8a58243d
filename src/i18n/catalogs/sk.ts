/*
 * Provides the Slovak wording by message ID and, on loading, gives moment its Slovak locale. The
 * two complement each other: gaps such as {date} and {time} name no format, so a string passed for
 * them appears as the caller prepared it, and a date prepared with moment is in Slovak only once
 * that locale is registered and current. The registration happens while the module loads, before
 * code that imports it can read the messages. The time formatters are passed on unchanged from a
 * module that the Romanian, Swedish and Ukrainian catalogs use too, so a change there reaches
 * those languages as well.
 */
import 'moment/locale/sk';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { timeFormatters } from '../formatting/timeFormatters';

/**
 * Gaps are filled by name, so one value can serve twice: {spaceName} occurs two times in
 * BoardTeamMemberManager.no-result. With an interval of 3, CardRecurrenceText.daily.plural reads
 * 'Opakovať každých 3 dní'. The separate text 'posledný deň' fits the {day} gap of monthly.onDate,
 * as in 'Opakovať posledný deň každého mesiaca o 9:00', so reword the two with each other in mind.
 * {size, number} differs from a plain gap: the value is formatted as a number by the rules of the
 * active locale. Opening and closing tags, such as cta or privacy, must stay paired, or the
 * message can't be parsed.
 */
export const importedMessages: TranslatedMessages = {
  'ActivityUpdate.inviteApproved': 'Člen bol pridaný do pracovného priestoru',
  'AddSection.title': 'Pridať sekciu',
  'AppAddTask.create-task': 'Vytvoriť úlohu',
  'AppHeaderUpdatePromptLayout.text': 'Nová verzia dostupná, <cta>kliknite sem pre aktualizáciu</cta>',
  'AppLogin.tab.title.welcomeNewUser': 'Vitajte v Velmo',
  'AppLoginForgotPassword.email-sent': 'Email bol odoslaný, {newLine}Skontrolujte si prosím svoju schránku.',
  'AppLoginMainTabTerms.terms':
    'Používaním služby Velmo súhlasíte s našimi <terms>Podmienky služby</terms> a <privacy>Zásady ochrany osobných údajov</privacy>',
  'AppLoginTwoFactorCodeTab.codeValidity': 'Kód je platný 10 minút',
  'AppSidebarBoards.addNewBoardButton': 'Pridať novú tabuľu',
  'AppSidebarCalendarItems.title': 'Kalendár',
  'AppSidebarCreateBoardModalContent.private-toggle.tooltip':
    'Keď je tabuľa nastavená na súkromné,{newLine}možno sa na ňu prihlásiť alebo pripojiť iba na pozvánku',
  'AppSidebarCreateCalendarModalContent.title': 'Vytvoriť zoznam',
  'AppSidebarSync.button.title':
    'Posledná synchronizácia {lastUpdateDateFormatted} o {lastUpdateTimeFormatted}',
  'AppSidebarSync.offline.title': 'Ahoj, si offline',
  'AppSidebarSync.serverIsDown.title': 'Synchronizácia zlyhala',
  'AppSidebarWorkspaceButton.add-shared-space': 'Pridať zdieľaný priestor',
  'AppSidebarWorkspaceButton.add-space': 'Vytvoriť pracovný priestor',
  'AppSidebarWorkspaceButtonInviteFamily.heading': '✔ Rodinný priestor bol vytvorený',
  'ArchiveDrawer.title': 'Archivované',
  'ArchiveDrawerCards.confirmDelete.title': 'Natrvalo odstrániť túto kartu?',
  'BoardRoute.archive.many': 'Určite chcete archivovať {count} dokončených úloh?',
  'BoardRoute.archive.one': 'Ste si istí, že chcete archivovať 1 dokončenú úlohu?',
  'BoardTeamMemberManager.no-result':
    '<b>{searchQuery}</b> nie je členom pracovného priestoru {spaceName}. <b>Môžete ich pozvať e-mailom.</b> Po pridaní budú mať prístup ku všetkým zdieľaným obsahom v {spaceName}.',
  'BrowseBoardItem.error-sole-admin':
    'Ste jediným správcom tejto tabule. Prosím, pridajte ďalšieho správcu pred odchodom.',
  'BrowseBoardItem.member': '{count} člen',
  'BrowseBoardItem.member.plural': '{count} členov',
  'BrowseTemplates.title': 'Prehliadať šablóny',
  'BrowseTemplatesListItems.count-more': '+ {count} viac',
  'CalendarDay.viewMore': '+{count} viac',
  'CalendarEventMenuAttendees.guests-size': '1 hosť',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} hostí',
  'CalendarSidebar.noDueDate': 'Žiadny termín splatnosti',
  'CardActivity.wanna-chat': 'Chceš chatovať!?',
  'CardEditPane.dropHere': 'Pustite prílohy sem',
  'CardEditPane.time-sheet': 'Výkaz času',
  'CardMultiselectionToolbar.archive.body.other': 'Ste si istý, že chcete archivovať vybrané úlohy {count}?',
  'CardMultiselectionToolbar.pop-over.myday-remove': 'Odstrániť z môjho dňa',
  'CardMultiselectionToolbar.pop-over.tags': 'Pridať alebo odstrániť značky',
  'CardRecurrenceModal.customFields': 'Vlastné polia',
  'CardRecurrenceModal.footer':
    'Nová úloha bude vytvorená akonáhle {trigger}, v sekcii {section}, obsahujúca {fieldsToDuplicate}',
  'CardRecurrenceModal.footer.assignees': 'pridelení',
  'CardRecurrenceText.daily.plural': 'Opakovať každých {interval} dní',
  'CardRecurrenceText.monthly.onDate': 'Opakovať {day} každého mesiaca o {time}',
  'CardRecurrenceText.monthly.onDate.last-day': 'posledný deň',
  'CardRecurrenceText.monthly.onDay.plural':
    'Opakujte každý {interval} mesiac v {weekNumberText} {weekday} o {time}',
  'CardRecurrenceText.yearly.plural': 'Opakuj každý {interval} rok v deň {date}',
  'ConfirmCardCheckedModal.content':
    'Táto úloha má aktívne podúlohy. Ste si istí, že ju chcete označiť ako hotovú?',
  'ConnectAppleCalendarModal.listItem.navigate': 'Navštívte <a>Apple ID</a> a prihláste sa.',
  'CreateCheckListTooltipContent.name-placeholder': 'Názov kontrolného zoznamu',
  'CreateEditBoardTemplateModal.confirm.title': 'Si si istý?',
  'CreateEditBoardTemplateModal.name.placeholderWithBoard': '{boardName} názov šablóny',
  'CreateEditBoardTemplateModal.title.create': 'Uložiť ako šablónu',
};
