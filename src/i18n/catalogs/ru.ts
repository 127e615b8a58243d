/*
 * Supplies the Russian texts of the app, sets up moment for Russian and passes on a set of time
 * formatters. The formatters are dottedTimeFormatters, but the export renames them to
 * timeFormatters, so this catalog offers the same two names as the Romanian or Slovak one and can
 * be read in the same way. Without the alias, code that asks for timeFormatters would not find it
 * here. The moment import is there for its effect alone: it registers the Russian locale and makes
 * it moment's global one, which lasts until another locale is loaded or set.
 */
import 'moment/locale/ru';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { dottedTimeFormatters as timeFormatters } from '../formatting/timeFormatters';

/**
 * Names in braces must not be translated, because values are matched to them by name: with 6 for
 * maxMembers, 'До {maxMembers} участников' becomes 'До 6 участников'. {newLine} is such a gap too
 * and not an escape sequence, so its value has to come from the caller. The asterisk that ends
 * BoardNotificationsModal.config.taskDue refers to the one that opens taskDue-note, so the two
 * texts belong together. The third-party service names stay in Latin script.
 */
export const importedMessages: TranslatedMessages = {
  'ActivityUpdate.inviteApproved': 'Участник добавлен в рабочее пространство',
  'AddCardContentButton.third-party.dropbox': 'Dropbox',
  'AddCardContentButton.third-party.microsoft-onedrive': 'OneDrive',
  'AddSection.title': 'Добавить раздел',
  'AllowWebNotificationsNotificationBar.text':
    'Velmo требуется твое разрешение, чтобы <cta>включить напоминания и уведомления календаря</cta>',
  'AllowWebNotificationsNotificationBar.tooltip.image-description':
    'Чтобы включить уведомление, убедись, что нажал в своем браузере «Разрешить».',
  'AppHeaderNotifications.button.notifications': 'Уведомления',
  'AppHeaderSearch.buttons.search': 'Поиск',
  'AppHeaderUpdatePromptLayout.text': 'Доступна новая версия, <cta>нажми здесь, чтобы обновить</cta>',
  'AppLogin.tab.title.welcomeNewUser': 'Добро пожаловать в Velmo',
  'AppLoginForgotPassword.email-sent':
    'Письмо было отправлено,{newLine}Пожалуйста, проверьте свой почтовый ящик.',
  'AppLoginMainTabTerms.terms':
    'Присоединяясь к Velmo, ты принимаешь наши <terms>Условия использования</terms> и <privacy>Политику конфиденциальности</privacy>',
  'AppLoginTwoFactorCodeTab.codeValidity': 'Код действителен в течение 10 минут',
  'AppLoginTwoFactorCodeTab.subHeader':
    'Введите проверочный код, который мы только что отправили на ваш электронный адрес {email}',
  'AppSidebarBoards.addNewBoardButton': 'Добавить новую доску',
  'AppSidebarCalendarItems.title': 'Календарь',
  'AppSidebarCreateCalendarModalContent.title': 'Создать список',
  'AppSidebarCreateCustomViewModal.dropDown.sources.option.singleBoard': '{boardName} из {spaceName}',
  'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option.task': 'Задача',
  'AppSidebarCreateCustomViewModal.title': 'Создайте представление, организованное по',
  'AppSidebarShortcuts.buttons.collapse': 'Свернуть ярлыки',
  'AppSidebarSync.button.label': 'Меню синхронизации',
  'AppSidebarSync.button.title':
    'Последняя синхронизация проведена {lastUpdateDateFormatted} в {lastUpdateTimeFormatted}.',
  'AppSidebarSync.offline.title': 'Эй, ты не в сети',
  'AppSidebarWorkspaceButton.add-shared-space': 'Добавить общее пространство',
  'AppSidebarWorkspaceButton.add-space': 'Добавить рабочее пространство',
  'AppSidebarWorkspaceButtonInviteFamily.memberCountInfo': 'До {maxMembers} участников',
  'ArchiveDrawer.title': 'В архиве',
  'ArchiveDrawerCards.confirmDelete.title': 'Удалить эту карточку насовсем?',
  'BoardFormEditor.buttons.unpublish': 'Снять с публикации',
  'BoardFormEditor.confirm.close.title': 'Несохраненные изменения',
  'BoardFormEditor.errors.noSections': 'Пожалуйста, создайте хотя бы один раздел на доске',
  'BoardFormEditor.footer.unsavedChanges': 'Несохранённые изменения',
  'BoardFormEditor.form.customFieldFieldLabel': 'Пользовательское поле',
  'BoardFormEditor.form.dueDateFieldLabel': 'срок выполнения',
  'BoardFormEditor.list.formLink': 'Ссылка: {link}',
  'BoardFormEditor.list.header': '{boardName} Формы',
  'BoardFormEditor.list.newForm': 'Новая форма',
  'BoardFormEditor.list.status.active': 'Активный',
  'BoardNotificationsModal.config.tagAdded': 'Когда задача получает тег',
  'BoardNotificationsModal.config.taskDue': 'Когда задача просрочена*',
  'BoardNotificationsModal.config.taskDue-note': '*Доступно только в ежедневных или еженедельных письмах',
  'BoardRoute.archive.many': 'Вы уверены, что хотите отправить в архив {count} завершенные задачи?',
  'BoardRoute.archive.one': 'Вы уверены, что хотите отправить в архив 1 завершенную задачу?',
};
