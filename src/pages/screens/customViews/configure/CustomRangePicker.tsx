/*
 * Shows a modal with a calendar and two clearable day fields, and hands the chosen range back as
 * ISO strings. RangeForm keeps the unfinished range in its own state. A pick in the calendar goes
 * through `pick`, which orders the pair, stores it and calls onClose with it as soon as neither
 * end is null, so there is no confirm step.
 */
import { useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../../i18n/useI18n';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { DateTimePicker2 } from '../../../kit/pickers/date/DateTimePicker2';
import type { RangeTimestamps } from '../../../kit/pickers/date/dayRange';
import { FilterDateField } from '../../../widgets/filterMenu/FilterDateField';
import { sortRange } from '../../../widgets/filterMenu/sortRange';
import './CustomRangePicker.css';

/** The first and the last day, as ISO date-times. */
export type CustomRange = readonly [after: string, before: string];

interface CustomRangePickerProps {
  isVisible: boolean;
  /**
   * Affects just the timestamp passed to the calendar, which is the last day of this range. The
   * two fields start empty even if a range is given.
   */
  defaultValue: CustomRange | undefined;
  /** Called without a range if the user closes the dialog. */
  onClose: (range?: CustomRange) => void;
}

/** The dialog that chooses any range of days. It closes once both days are chosen. */
export function CustomRangePicker({ isVisible, ...props }: CustomRangePickerProps) {
  return (
    <BackdropCardModal isVisible={isVisible} onClose={() => props.onClose()}>
      {() => <RangeForm {...props} />}
    </BackdropCardModal>
  );
}

function RangeForm({ defaultValue, onClose }: Omit<CustomRangePickerProps, 'isVisible'>) {
  const { formatMessage } = useI18n();
  const now = useNow2();
  // Milliseconds, with null for an end that is not chosen yet. Clearing a field puts null back at
  // that end and keeps the other.
  const [[start, end], setRange] = useState<RangeTimestamps>([null, null]);
  const pick = ([a, b]: RangeTimestamps) => {
    // A positive result means the ends are reversed, so they are swapped: 10 May followed by 3 May
    // becomes [3 May, 10 May].
    const [first, last] = sortRange(a, b) > 0 ? [b, a] : [a, b];
    setRange([first, last]);
    // Compares with null rather than testing truthiness, because 0 is a valid timestamp.
    if (first !== null && last !== null)
      onClose([new Date(first).toISOString(), new Date(last).toISOString()]);
  };
  return (
    <div className="CustomRangePicker">
      <div className="CustomRangePicker__fields">
        <FilterDateField name={formatMessage('_.from')} day={start} onClear={() => setRange([null, end])} />
        <FilterDateField name={formatMessage('_.to')} day={end} onClear={() => setRange([start, null])} />
      </div>
      <DateTimePicker2
        theme="filter"
        now={now}
        timestamp={defaultValue ? Date.parse(defaultValue[1]) : now}
        isoWeekStartDay={useUserSettingsIsoWeekStartDay()}
        rangeTimestamps={sortRange(start, end) > 0 ? [end, start] : [start, end]}
        onRangeTimestampsChange={pick}
      />
    </div>
  );
}
