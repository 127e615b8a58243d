import { type ReactNode, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { DayPickerPopover } from '../../dayPicker/DayPickerPopover';
import { FormButton } from '../form/FormButton';

interface DatePickerProps {
  /** Names what the date is for. */
  label: string;
  /** In epoch milliseconds. */
  date: number;
  /** The picked day, at the same time of day. */
  onChange: (date: number) => void;
  disabled?: boolean | undefined;
  /** Rendered below the calendar. */
  footer?: ((controls: { close: () => void }) => ReactNode) | undefined;
}

/** A button that shows a date and opens a calendar. */
export function DatePicker({ label, date, onChange, disabled = false, footer }: DatePickerProps) {
  const { formatMessage } = useI18n();
  const now = useNow2();
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  const text = useDateFormat(date, now);
  return (
    <>
      <FormButton
        ref={button}
        aria-label={`${label}: ${text}`}
        aria-expanded={isOpen}
        disabled={disabled}
        onClick={() => setIsOpen(!isOpen)}
      >
        {text}
      </FormButton>
      <DayPickerPopover
        from={button}
        isVisible={isOpen}
        offset={4}
        label={`${label}: ${formatMessage('_.text.pickDate')}`}
        day={date}
        onChange={onChange}
        onClose={close}
      >
        {footer?.({ close })}
      </DayPickerPopover>
    </>
  );
}

/** Formats a day as in "Thu, Mar 11", with the year unless it is the current one. */
function useDateFormat(date: number, now: number): string {
  const { formatDateAs, momentParams } = useI18n();
  const { weekdayShort, monthShort, dayShort } = momentParams;
  const isThisYear = new Date(date).getFullYear() === new Date(now).getFullYear();
  const pattern = `${weekdayShort}, ${monthShort} ${dayShort}${isThisYear ? '' : ', YYYY'}`;
  return formatDateAs(date, pattern);
}
