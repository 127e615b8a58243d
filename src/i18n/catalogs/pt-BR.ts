/*
 * Sets up Brazilian Portuguese from moment's locale data, the shared dotted time formats and the
 * translated messages, over an English fallback. Moment writes this locale's code in lower case,
 * "pt-br", unlike this module's own name. The import path must keep that spelling, because on a
 * case-sensitive file system "pt-BR" would not be found.
 */
import 'moment/locale/pt-br';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { dottedTimeFormatters as timeFormatters } from '../formatting/timeFormatters';

/**
 * CardRecurrenceModal.footer is a frame for smaller texts: {trigger} has room for a clause such as
 * "tarefa movida para Feito", and the lower-case nouns "responsáveis" and "lista de tarefas" suit
 * {fieldsToDuplicate}. Both the footer and its moves-to-section clause have a {section}, but they
 * are separate messages, so each needs its own value. The two aborted-upload texts differ in
 * number yet show no count. In the view-more texts the plus sign is part of the wording, so
 * {count} is the bare number: 3 in CalendarDay.viewMore gives "+3 mais".
 */
export const importedMessages: TranslatedMessages = {
  'AddSection.title': 'Adicionar seção',
  'AllowWebNotificationsNotificationBar.text':
    'O Velmo precisa da sua permissão para <cta> habilitar lembretes e notificações de calendário </cta>',
  'AppAddTask.create-task': 'Criar tarefa',
  'AppHeaderSearch.buttons.search': 'Buscar',
  'AppHeaderSearch.searchGroups.boards': 'Quadros',
  'AppHeaderSearch.searchGroups.lists': 'Listas',
  'AppHeaderSearch.searchGroups.tasks': 'Tarefas',
  'AppLoginForgotPassword.email-sent': 'O e-mail foi enviado, {newLine} Verifique sua caixa de entrada.',
  'AppLoginMainTabTerms.terms':
    'Ao ingressar no Velmo você aceita nossos <terms>Termos de Serviços</terms> e <privacy>Política de Privacidade</privacy>',
  'AppLoginTwoFactorCodeTab.codeValidity': 'O código é válido por 10 minutos',
  'AppSidebarCalendarItems.title': 'Calendário',
  'AppSidebarLabels.buttons.collapse': 'Atalhos das tags',
  'AppSidebarSync.button.title':
    'Última sincronização em {lastUpdateDateFormatted} às {lastUpdateTimeFormatted}',
  'AppSidebarSync.serverIsDown.title': 'Falha de sincronização',
  'AppSidebarWorkspaceButton.add-shared-space': 'Adicionar espaço compartilhado',
  'AppSidebarWorkspaceButton.add-space': 'Criar Espaço de Trabalho',
  'ArchiveDrawer.search.placeholder': 'Pesquisar',
  'ArchiveDrawer.tabs.cards': 'Tarefas',
  'ArchiveDrawer.title': 'Arquivado',
  'ArchiveDrawerCards.noCards': 'Nenhum cartão arquivado encontrado',
  'BoardFormEditor.form.namePlaceholder': 'Nome do formulário',
  'BoardRoute.archive.many': 'Tem certeza de que deseja arquivar as {count} tarefas concluídas?',
  'BoardRoute.archive.one': 'Você tem certeza de que deseja arquivar 1 tarefa concluída?',
  'BoardTeamMemberManager.no-result':
    '<b>{searchQuery}</b> não é um membro do Workspace {spaceName}. <b>Você pode convidá-los por e-mail.</b> Uma vez adicionados, eles terão acesso a todo o conteúdo compartilhado em {spaceName}.',
  'BrowseBoardItem.member': '{count} membro',
  'BrowseBoardItem.member.plural': '{count} membros',
  'BrowseTemplatesList.all-templates': 'Todos os modelos',
  'BrowseTemplatesListItems.count-more': '+ {count} mais',
  'CalendarDay.viewMore': '+{count} mais',
  'CalendarEventMenuAttendees.guests-size': '1 convidado',
  'CalendarEventMenuAttendees.guests-size.plural': '{size, number} convidados',
  'CalendarSidebar.noDueDate': 'Sem data de vencimento',
  'CardAttachments.aborted-upload': 'O upload do anexo foi cancelado.',
  'CardAttachments.aborted-upload.plural': 'O envio de anexos de arquivo foi cancelado.',
  'CardDueDate.time-picker': 'Definir prazo',
  'CardMultiselectionTagPicker.board-tags': 'ETIQUETAS',
  'CardMultiselectionToolbar.addedToMyDay': 'Tarefas adicionadas ao meu dia!',
  'CardRecurrenceModal.footer':
    'Uma nova tarefa será criada uma vez {trigger}, na seção {section}, contendo {fieldsToDuplicate}',
  'CardRecurrenceModal.footer.assignees': 'responsáveis',
  'CardRecurrenceModal.footer.checklists': 'lista de tarefas',
  'CardRecurrenceModal.footer.moves-to-section': 'tarefa movida para {section}',
  'CardRecurrenceModal.selected': '{count} selecionado',
  'CardRecurrenceText.monthly.onDay.plural':
    'Repetir na {weekNumberText} {weekday} de cada {interval} meses às {time}',
  'ConnectAppleCalendarModal.listItem.navigate': 'Visite <a>Apple ID</a> e faça login.',
};
