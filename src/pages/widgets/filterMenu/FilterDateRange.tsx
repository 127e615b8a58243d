/*
 * Puts the date editor into the tall side panel of a menu entry. The editor's props are picked out
 * by name and the rest goes to the entry. `isDueDate` isn't accepted here, so the editor's default
 * of true applies.
 */
import { FilterEditDateRange, type FilterEditDateRangeProps } from './FilterEditDateRange';
import { FilterPanelEntry, type FilterPanelEntryProps } from './FilterPanelEntry';

type FilterDateRangeProps = FilterPanelEntryProps & Omit<FilterEditDateRangeProps, 'isDueDate'>;

/** The menu entry that filters by due date. */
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
