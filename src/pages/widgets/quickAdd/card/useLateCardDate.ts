import { cardRecordDueDateToString } from '../../../../model/cards/cardDueDate';
import { captureException } from '../../../../model/utils/captureException';
import { useSyncUpdateCards } from '../../../data/cards/useSyncUpdateCards';
import { useSyncContext } from '../../../data/store/SyncContext';
import { type AddedText, useLateDetection } from '../../smartType/dates/useLateDetection';
import { hasTime } from '../../smartType/dates/witQuery';

/** Applies a date that is detected after Enter to the card that was added. */
export function useLateCardDate(): (card: AddedText) => void {
  const detect = useLateDetection();
  const { read } = useSyncContext();
  const updateCards = useSyncUpdateCards();

  const apply = async (text: AddedText) => {
    const { id } = text;
    const added = read().card.get(id);
    const result = added && (await detect(text));
    const card = read().card.get(id);
    // Edits that have been made since adding the card take precedence over the detected date.
    if (!result || card?.name !== added.name || card.dueDate !== added.dueDate) return;
    const { found, title } = result;
    const dueDate = found && cardRecordDueDateToString({ date: found.timestamp, hasTime: hasTime(found) });
    updateCards([
      { id, key: 'name', value: title },
      { id, key: 'dueDate', value: dueDate },
    ]);
  };
  return (card) => void apply(card).catch(captureException);
}
