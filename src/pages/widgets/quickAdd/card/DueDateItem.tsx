/*
 * Gives one toolbar button two roles: without a due date it opens the date dialog, and with one it
 * removes the date. The parent holds the dates, and both roles report through `onChange`.
 */
import { Calendar, X } from 'lucide-react';
import { formatShortDate } from '../../../../i18n/formatting/formatShortDate';
import { useI18n } from '../../../../i18n/useI18n';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { CardDueDateModal } from '../../cardDates/CardDueDateModal';
import { SmartTypeTool } from '../SmartTypeTool';
import { useToolDialog } from '../useToolDialog';
import type { NewCardInput } from './NewCardInput';

export type NewCardDates = Pick<NewCardInput, 'dueDate' | 'userReminders' | 'recurrence'>;

/**
 * Reminders and the repeat rule are cleared together with the due date, so none of them outlives
 * it.
 */
export const NO_DATES: NewCardDates = { dueDate: null, userReminders: [], recurrence: null };

interface DueDateItemProps {
  /** A repeat rule is offered only once the section is known. */
  section: SectionRecord | null;
  dates: NewCardDates;
  /**
   * Receives the complete set of dates, not just the changed part. The parent treats it as a
   * manual choice that overrides a detected date.
   */
  onChange: (dates: NewCardDates) => void;
  onReturnFocus: () => void;
}

/** Picks the due date of the next card, or removes the date if one is set. */
export function DueDateItem({ section, dates, onChange, onReturnFocus }: DueDateItemProps) {
  const i18n = useI18n();
  const { formatDateAs, formatMessage, momentParams } = i18n;
  const now = useNow2();
  const { open, dialog } = useToolDialog(onReturnFocus);
  const { dueDate } = dates;
  // Starts with a space because it is appended to the short date, as in "3.12.27" + " 10:00AM". It
  // is empty for a date without a time.
  const time = dueDate?.hasTime ? ` ${formatDateAs(dueDate.date, momentParams.time)}` : '';
  // No dialog opens on this path, so the focus has to be handed back here. That matters when the
  // button is pressed with the keyboard, which requires it to have the focus.
  const remove = () => {
    onChange(NO_DATES);
    onReturnFocus();
  };

  return (
    <>
      <SmartTypeTool
        ref={dialog.fromRef}
        icon={<Calendar className="u-small-icon" aria-hidden />}
        label={formatMessage('_.tasks.dueDate')}
        value={dueDate && formatShortDate(dueDate.date, i18n) + time}
        accessory={dueDate && <X className="u-small-icon" aria-hidden />}
        title={dueDate ? formatMessage('_.buttons.delete') : undefined}
        onClick={dueDate ? remove : open}
      />
      <CardDueDateModal
        {...dialog}
        {...dates}
        startDate={null}
        now={now}
        boardId={section?.boardId}
        defaultSectionId={section?.id}
        onChange={({ dueDate, userReminders, recurrence }) =>
          onChange({ dueDate, userReminders: userReminders ?? [], recurrence })
        }
      />
    </>
  );
}
