/*
 * Renders the button for one reminder and the popover with its menu. The open state lives here,
 * while the reminder itself belongs to the caller. The menu's props are passed through unchanged
 * except for `onChange`, which is wrapped so that a choice also closes the popover.
 */
import { Bell } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { userReminderHelpers } from '../../../model/cards/userReminderHelpers';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { PickerPopover } from '../../kit/tooltips/PickerPopover';
import { CardDueDateButton } from './CardDueDateRow';
import { getCardReminderText } from './getCardReminderText';
import { ReminderPickerMenu, type ReminderPickerMenuProps } from './ReminderPickerMenu';

/** In pixels. */
const POPOVER_OFFSET = 8;

interface ReminderPickerProps extends ReminderPickerMenuProps {
  disabled?: boolean | undefined;
}

/** Shows one reminder of a card, or "Add a reminder", and opens the menu that sets it. */
export function ReminderPicker({ disabled = false, ...menuProps }: ReminderPickerProps) {
  const { value, dueDate, now, type, onChange } = menuProps;
  const i18n = useI18n();
  const analytics = useAnalytics();
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // Only opening is tracked, so a second click that closes the menu sends no event.
  const toggle = () => {
    if (!isOpen) analytics?.track('card_reminder_picker_tapped');
    setIsOpen(!isOpen);
  };

  return (
    <>
      <CardDueDateButton
        ref={button}
        icon={<Bell aria-hidden />}
        isOverdue={
          !!value && !!dueDate && userReminderHelpers.isReminderOverdue(value, dueDate.date, now, type)
        }
        disabled={disabled}
        aria-expanded={isOpen}
        onClick={toggle}
      >
        {value ? getCardReminderText(value, i18n) : i18n.formatMessage('_.reminders.addReminder')}
      </CardDueDateButton>
      <PickerPopover
        from={button}
        isVisible={isOpen}
        offset={POPOVER_OFFSET}
        label={i18n.formatMessage('_.tasks.reminder')}
        onClose={() => setIsOpen(false)}
      >
        <ReminderPickerMenu
          {...menuProps}
          onChange={(reminder) => {
            // The popover has to be closed explicitly. The reminder rows are keyed by index, so
            // this component stays mounted with its state when an empty row turns into a reminder
            // or a reminder is replaced.
            setIsOpen(false);
            onChange(reminder);
          }}
        />
      </PickerPopover>
    </>
  );
}
