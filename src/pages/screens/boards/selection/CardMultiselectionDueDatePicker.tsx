/*
 * Connects the due date dialog to several cards at once. The shared dates go in, and a change goes
 * to `onChange` for the whole selection.
 */
import { type RefObject, useMemo } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { getSharedDate } from '../../../data/cardSelection/sharedCardValues';
import type { DateRange } from '../../../data/cardSelection/useSelectedCardsOperations';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { CardDueDateModal } from '../../../widgets/cardDates/CardDueDateModal';

interface CardMultiselectionDueDatePickerProps {
  isVisible: boolean;
  fromRef: RefObject<Element | null>;
  cards: readonly CardRecord[];
  onChange: (dates: DateRange) => void;
  onClose: () => void;
}

/** Shows the dates that all cards share. Removing the due date closes it. */
export function CardMultiselectionDueDatePicker({
  cards,
  onChange,
  ...modalProps
}: CardMultiselectionDueDatePickerProps) {
  // Start and due dates are compared separately, so one can be shared while the other differs.
  const dates = useMemo(
    () => ({ startDate: getSharedDate(cards, 'startDate'), dueDate: getSharedDate(cards, 'dueDate') }),
    [cards],
  );
  // `hasValue` is true as soon as one card has a date, even if no date is shared.
  return (
    <CardDueDateModal
      {...modalProps}
      {...dates}
      now={useNow2()}
      showDuration
      allowRecurrenceConfig={false}
      hasValue={cards.some(({ startDate, dueDate }) => startDate || dueDate)}
      onChange={(changed) => {
        // The change is passed on before the dialog closes.
        onChange(changed);
        if (!changed.dueDate) modalProps.onClose();
      }}
    />
  );
}
