import { DatePicker } from './DatePicker';
import { TimeField } from './TimeField';

interface DateTimePickerProps {
  label: string;
  /** In epoch milliseconds. */
  value: number;
  /** For the end of an event, its start. */
  start?: number | undefined;
  onChange: (value: number) => void;
  /** Called instead of `onChange` if only the time of day was changed. */
  onTimeChange?: ((value: number) => void) | undefined;
  hasTime: boolean;
  /** Shows the time before the date. */
  timeFirst?: boolean | undefined;
}

/** Edits a date and, with `hasTime`, a time. */
export function DateTimePicker({
  label,
  value,
  start,
  onChange,
  onTimeChange = onChange,
  hasTime,
  timeFirst = false,
}: DateTimePickerProps) {
  const date = <DatePicker key="date" label={label} date={value} onChange={onChange} />;
  if (!hasTime) return date;
  const time = <TimeField key="time" label={label} value={value} start={start} onChange={onTimeChange} />;
  return timeFirst ? [time, date] : [date, time];
}
