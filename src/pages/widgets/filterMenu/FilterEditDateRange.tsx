/*
 * Shows a date filter as two fields, a calendar and a row of presets, which all work on the same
 * `value`. A half-picked range is kept in `pending` and hides the stored range in the fields and
 * the calendar, while the caller's filter stays as it is. Completing a range, choosing a preset
 * and clearing go through `store`, which drops `pending` and reports the new value.
 */
import { format } from 'date-fns';
import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { FilterPreset } from '../../../model/config/FILTER_PRESETS';
import { type DateFilterValue, storageFormat } from '../../data/filters/DateFilterValue';
import { getDateFilterRange } from '../../data/filters/getDateFilterRange';
import { CardItemButton } from '../../kit/buttons/tools/CardItemButton';
import { useNow2 } from '../../kit/hooks/useNow2';
import { DateTimePicker2 } from '../../kit/pickers/date/DateTimePicker2';
import type { RangeTimestamps } from '../../kit/pickers/date/dayRange';
import { FilterDateField } from './FilterDateField';
import { FilterOnlyDueMenu } from './FilterOnlyDueMenu';
import { FilterSingleSelectionOption } from './FilterSingleSelectionOption';
import { sortRange } from './sortRange';
import './FilterEditDateRange.css';

export interface FilterEditDateRangeProps {
  /** Shows the switch that filters by due date only and ignores start dates. */
  isDueDate?: boolean | undefined;
  presets: readonly { id: string; text: string; value: FilterPreset; disabled?: boolean | undefined }[];
  isoWeekStartDay: number;
  value: DateFilterValue | null;
  onChange: (value: DateFilterValue | null) => void;
}

const NO_RANGE: RangeTimestamps = [null, null];

/**
 * Swaps the ends if `sortRange` puts the first one after the second: May 20 and May 12 become May
 * 12 and May 20.
 */
function sortEnds([a, b]: RangeTimestamps): RangeTimestamps {
  return sortRange(a, b) > 0 ? [b, a] : [a, b];
}

/** Edits a date filter, which is either a range picked on the calendar or a preset such as "Overdue". */
export function FilterEditDateRange({
  isDueDate = true,
  presets,
  isoWeekStartDay,
  value,
  onChange,
}: FilterEditDateRangeProps) {
  const { formatMessage } = useI18n();
  const now = useNow2();
  /** An incomplete range, shown instead of `value` until both ends are picked. */
  const [pending, setPending] = useState<RangeTimestamps | null>(null);
  // A preset is resolved relative to `now`, so the fields and the calendar show it like a picked
  // range. Without a filter both ends are null.
  const stored = (value && getDateFilterRange(value, now)) ?? NO_RANGE;
  // `pending` replaces the stored range as a whole, even if both of its ends are null, so a
  // cleared field isn't filled again from `value`.
  const [start, end] = pending ?? stored;

  // An incomplete range has to go first, or it would keep hiding the new value.
  const store = (next: DateFilterValue | null) => {
    setPending(null);
    onChange(next);
  };
  // After both fields are cleared, a click on May 20 yields only one end and sets `pending`. A
  // click on May 12 then completes the pair, and the range from 2026-05-12 to 2026-05-20 is
  // stored.
  const pick = (picked: RangeTimestamps) => {
    const [first, last] = sortEnds(picked);
    if (first === null || last === null) setPending([first, last]);
    else store({ type: 'range', start: format(first, storageFormat), end: format(last, storageFormat) });
  };

  // Clearing a field moves the other end into `pending` and reports nothing. The due-only switch
  // calls `onChange` directly instead of `store`, so a half-picked range outlasts it. The calendar
  // gets the last day of a stored range as its `timestamp`, and `now` for a preset or no filter.
  return (
    <div className="FilterEditDateRange">
      <div className="FilterEditDateRange__fields">
        {/* The "overdue" preset starts at timestamp 0, which is shown as an empty field. */}
        <FilterDateField
          name={formatMessage('_.from')}
          day={start || null}
          onClear={() => setPending([null, end])}
        />
        <FilterDateField name={formatMessage('_.to')} day={end} onClear={() => setPending([start, null])} />
      </div>
      <DateTimePicker2
        theme="filter"
        now={now}
        timestamp={value?.type === 'range' ? (stored[1] ?? now) : now}
        isoWeekStartDay={isoWeekStartDay}
        rangeTimestamps={sortEnds([start, end])}
        onRangeTimestampsChange={pick}
        afterNavigationContent={
          isDueDate && (
            <FilterOnlyDueMenu
              onlyDue={value?.onlyDue ?? false}
              onChange={(onlyDue) => onChange({ ...(value ?? { type: 'preset', value: 'today' }), onlyDue })}
            />
          )
        }
      />
      <div className="FilterEditDateRange__presets">
        {presets.map((preset) => {
          // Clicking the chosen preset reports null, so each preset works as a toggle. A stored
          // range marks no preset, even if it covers the same days.
          const isChosen = value?.type === 'preset' && value.value === preset.value;
          return (
            <CardItemButton
              key={preset.id}
              theme="filter"
              isPrimary={isChosen}
              disabled={preset.disabled}
              onClick={() => store(isChosen ? null : { type: 'preset', value: preset.value })}
            >
              {preset.text}
            </CardItemButton>
          );
        })}
      </div>
      <FilterSingleSelectionOption
        theme="danger"
        text={formatMessage('_.buttons.clear')}
        disabled={value === null}
        onToggle={() => store(null)}
      />
    </div>
  );
}
