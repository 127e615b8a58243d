import { DateTimePicker2, type DateTimePicker2Props } from '../../kit/pickers/date/DateTimePicker2';

interface ReminderTimePickerProps
  extends Pick<DateTimePicker2Props, 'isoWeekStartDay' | 'onChange' | 'endPanelElement'> {
  /** The earliest time that can be picked. */
  minimum: number;
  timestamp: number;
}

/** A date and time picker that only allows future times. */
export function ReminderTimePicker({ minimum, timestamp, ...pickerProps }: ReminderTimePickerProps) {
  return (
    <DateTimePicker2
      {...pickerProps}
      blockPastDays
      hasTextFields
      canSetTime
      now={minimum}
      timestamp={Math.max(timestamp, minimum)}
    />
  );
}
