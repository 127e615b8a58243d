/*
 * Lays out the repeat rule of a card, with the due time as the first row and EditNextCard at the
 * end. It keeps no values itself: they are read from `state`, and a chosen time goes back through
 * `setDueDate`. A yearly rule shows the date and time on a button that leaves the choice to the
 * caller's calendar.
 */
import { useId } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { useRecurrenceState } from '../../../data/reminders/useRecurrenceState';
import { BareTimePicker } from '../../../kit/pickers/time/BareTimePicker';
import { SelectButton } from '../../../kit/selects/SelectButton';
import { EditNextCard } from './EditNextCard';
import { RecurrenceRow } from './RecurrenceRow';
import { RecurrenceRuleFields } from './RecurrenceRuleFields';

interface CardRecurrenceFormProps {
  /**
   * Created by the caller, who therefore keeps the edited rule when this form unmounts.
   */
  state: ReturnType<typeof useRecurrenceState>;
  boardId: string;
  disabled: boolean;
  /** Opens the calendar. Only a yearly rule needs it; the other rules determine the day themselves. */
  onPickDate: () => void;
}

export function CardRecurrenceForm({ state, boardId, disabled, onPickDate }: CardRecurrenceFormProps) {
  const { formatDateAs, formatMessage, momentParams } = useI18n();
  // Links the row's label to whichever of the two controls is shown.
  const id = useId();
  const { recurrenceType, dueDate } = state;
  // Follows the stored due date. The time picker's own text replaces it only during typing.
  const time = formatDateAs(dueDate.date, momentParams.time);
  return (
    <RecurrenceRuleFields
      subject="card"
      state={state}
      disabled={disabled}
      startElement={
        <RecurrenceRow label={formatMessage('CardRecurrenceModal.due-time')} htmlFor={id}>
          {recurrenceType === 'yearly' ? (
            <SelectButton
              id={id}
              value={`${formatDateAs(dueDate.date, momentParams.date)} ${time}`}
              onClick={onPickDate}
            />
          ) : (
            <BareTimePicker
              align="right"
              timestamp={dueDate.date}
              disabled={disabled}
              onChange={({ timestamp }) => state.setDueDate({ date: timestamp, hasTime: true })}
              renderPicker={(text, ref, _onTextChange, _onFocus, onBlur, isTyping) => (
                <SelectButton ref={ref} id={id} value={isTyping ? text : time} onBlur={onBlur} />
              )}
            />
          )}
        </RecurrenceRow>
      }
      endElement={<EditNextCard state={state} boardId={boardId} />}
    />
  );
}
