/*
 * Sets up Norwegian for an app that calls the language "no". Imports run before the module's own
 * statements, so "nb" is already registered when defineLocale builds "no" on top of it; the child
 * inherits month names, formats and the rest. Without the parent's data there would be nothing to
 * inherit. Defining a locale also makes it moment's current global one, so importing this module
 * has an effect beyond its exports.
 */
import moment from 'moment';
import 'moment/locale/nb';
import type { TranslatedMessages } from '../locale/LanguageModule';

// moment ships Norwegian only under the code "nb".
moment.defineLocale('no', { parentLocale: 'nb' });

export { timeFormatters } from '../formatting/timeFormatters';

/**
 * A placeholder can occur more than once: {spaceName} stands twice in
 * BoardTeamMemberManager.no-result, and both places get the same value. The singular archive
 * question says "denne oppgaven" and needs no count, while the other form does: 3 gives "de 3
 * valgte oppgavene". The recurrence texts take finished words and times, such as {weekday} and
 * {time}, so they do no date formatting themselves.
 */
export const importedMessages: TranslatedMessages = {
  'AddCardContentButton.third-party.box': 'Box',
  'AddChatComment.addComment': 'Legg til en kommentar...',
  'AppHeaderUpdatePromptLayout.text': 'Ny versjon tilgjengelig, <cta>klikk her for å oppdatere</cta>',
  'AppLogin.tab.title.welcomeNewUser': 'Velkommen til Velmo',
  'AppSidebarSync.offline.title': 'Hei, du er offline',
  'BoardTeamMemberManager.no-result':
    '<b>{searchQuery}</b> er ikke medlem av {spaceName} arbeidsområde. <b>Du kan invitere dem på e-post.</b> Når de er lagt til, vil de ha tilgang til alt delt innhold i {spaceName}.',
  'BrowseBoardItem.member': '{count} medlem',
  'BrowseBoardItem.member.plural': '{count} medlemmer',
  'CardArchiveModal.title': 'Arkivere denne oppgaven?',
  'CardMultiselectionToolbar.archive.body.one': 'Er du sikker på at du vil arkivere denne oppgaven?',
  'CardMultiselectionToolbar.archive.body.other':
    'Er du sikker på at du vil arkivere de {count} valgte oppgavene?',
  'CardRecurrenceText.monthly.onDay.plural':
    'Gjenta på {weekNumberText} {weekday} hver {interval} måned kl. {time}',
  'CardRecurrenceText.weekly': 'Gjenta ukentlig på {isoWeekdays} kl {time}',
};
