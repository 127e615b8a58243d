import { useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../../i18n/useI18n';
import {
  TIME_TRACKER_PERIODS,
  type TimeTrackerConfig,
  type TimeTrackerPeriod,
} from '../../../data/customViews/CustomViewMetadata';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { DateTimePicker2 } from '../../../kit/pickers/date/DateTimePicker2';
import type { RangeTimestamps } from '../../../kit/pickers/date/dayRange';
import { FilterDateField } from '../../../widgets/filterMenu/FilterDateField';
import { sortRange } from '../../../widgets/filterMenu/sortRange';
import { getCustomViewTimeTrackerIntl } from './customViewLabels';
import { OptionList } from './OptionList';
import './TimeTrackerPicker.css';

interface TimeTrackerPickerProps {
  config: TimeTrackerConfig | undefined;
  onChange: (period: TimeTrackerPeriod) => void;
}

/** Chooses the period of a time report: a preset, or any range of days. */
export function TimeTrackerPicker({ config, onChange }: TimeTrackerPickerProps) {
  const texts = useI18n();
  const [isCustom, setIsCustom] = useState(config?.period === 'custom');
  const presets = TIME_TRACKER_PERIODS.map((period) => ({
    value: period as TimeTrackerPeriod['period'],
    text: getCustomViewTimeTrackerIntl({ period }, texts),
  }));
  const custom = { value: 'custom', text: texts.formatMessage('_.calendar.recurrence.custom') } as const;
  return (
    <>
      <OptionList
        options={[...presets, custom]}
        selected={isCustom ? 'custom' : config?.period}
        onChange={(period) => {
          setIsCustom(period === 'custom');
          if (period !== 'custom') onChange({ period });
        }}
      />
      {isCustom && (
        <CustomRangePicker
          defaultValue={config?.period === 'custom' ? [config.after, config.before] : undefined}
          onChange={([after, before]) => onChange({ period: 'custom', after, before })}
        />
      )}
    </>
  );
}

interface CustomRangePickerProps {
  /** ISO date-times. */
  defaultValue?: readonly [after: string | undefined, before: string | undefined] | undefined;
  /** Called once both days are chosen. */
  onChange: (range: readonly [after: string, before: string]) => void;
}

function CustomRangePicker({ defaultValue, onChange }: CustomRangePickerProps) {
  const { formatMessage } = useI18n();
  const now = useNow2();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const [range, setRange] = useState<RangeTimestamps>(() => {
    const [after, before] = defaultValue ?? [];
    return [after ? Date.parse(after) : null, before ? Date.parse(before) : null];
  });
  const [start, end] = range;
  const [initialDay] = useState(end ?? now);
  const pick = ([a, b]: RangeTimestamps) => {
    const [first, last] = sortRange(a, b) > 0 ? [b, a] : [a, b];
    setRange([first, last]);
    if (first !== null && last !== null)
      onChange([new Date(first).toISOString(), new Date(last).toISOString()]);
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
        timestamp={initialDay}
        isoWeekStartDay={isoWeekStartDay}
        rangeTimestamps={sortRange(start, end) > 0 ? [end, start] : range}
        onRangeTimestampsChange={pick}
      />
    </div>
  );
}
