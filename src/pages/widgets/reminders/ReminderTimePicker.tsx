import { DateTimePicker2, type DateTimePicker2Props } from '../../kit/pickers/date/DateTimePicker2';

interface ReminderTimePickerProps
  extends Pick<DateTimePicker2Props, 'isoWeekStartDay' | 'onChange' | 'endPanelElement'> {
  /** The earliest day that can be picked is the one of this time. */
  minimum: number;
  timestamp: number;
}

/**
 * A date and time picker for today and later days. It accepts an hour that has passed today, because the user may choose
 * the day afterwards. The caller corrects it when the user confirms.
 */
export function ReminderTimePicker({ minimum, ...pickerProps }: ReminderTimePickerProps) {
  return <DateTimePicker2 {...pickerProps} blockPastDays hasTextFields canSetTime now={minimum} />;
}
