import { truncateText } from '../../../base/truncateText';
import { CARD_TITLE_MAX_LENGTH, TASK_NOTE_MAX_LENGTH } from '../../../model/config/limits';

/**
 * Cuts the title of a new task or card if it is too long to be synced, and puts its whole text at the start of the note,
 * so that nothing is lost. The limits are the same for tasks and cards.
 */
export function fitTitle(title: string, note = ''): { title: string; note: string } {
  const isTooLong = title.length > CARD_TITLE_MAX_LENGTH;
  return {
    title: truncateText(title, CARD_TITLE_MAX_LENGTH),
    note: truncateText(isTooLong ? `${title}\n\n${note}`.trim() : note, TASK_NOTE_MAX_LENGTH),
  };
}
