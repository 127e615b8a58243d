/*
 * Sets up Indonesian with moment's "id" locale, registered just by importing it, the default time
 * formats and a set of translated messages. A key left out of the set shows its English text.
 */
import 'moment/locale/id';
import type { TranslatedMessages } from '../locale/LanguageModule';

export { timeFormatters } from '../formatting/timeFormatters';

/**
 * A placeholder may stand wherever the sentence needs it, because it is filled by name and not by
 * position. Here {boardName} opens its text, whereas the Polish entry for the same key ends with
 * it.
 */
export const importedMessages: TranslatedMessages = {
  'AddCardContentButton.third-party.box': 'Box',
  'AddCardContentButton.third-party.microsoft-onedrive': 'OneDrive',
  'AppSidebarSync.offline.title': 'Hei, kamu sedang offline',
  'CalendarEventMenu.conference.phone.pin': 'Kode PIN: {pin}',
  'CardMultiselectionToolbar.addedToMyDay': 'Tugas ditambahkan ke hari saya!',
  'CardMultiselectionToolbar.pop-over.myday': 'Tambahkan ke hariku',
  'CreateEditBoardTemplateModal.name.placeholderWithBoard': '{boardName} nama template',
};
