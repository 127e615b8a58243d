import { FilterEditDateRange, type FilterEditDateRangeProps } from './FilterEditDateRange';
import { FilterPanelEntry, type FilterPanelEntryProps } from './FilterPanelEntry';

type FilterDateRangeProps = FilterPanelEntryProps & Omit<FilterEditDateRangeProps, 'isDueDate'>;

/** The entry for due dates. */
export function FilterDateRange({
  presets,
  value,
  onChange,
  isoWeekStartDay,
  ...entry
}: FilterDateRangeProps) {
  return (
    <FilterPanelEntry {...entry} isTall>
      <FilterEditDateRange
        presets={presets}
        value={value}
        onChange={onChange}
        isoWeekStartDay={isoWeekStartDay}
      />
    </FilterPanelEntry>
  );
}
