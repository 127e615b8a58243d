/*
 * Combines a panel entry with a list of options, so that one set of props describes both.
 */
import { type FilterChoice, type FilterOption, FilterOptions } from './FilterOptions';
import { FilterPanelEntry, type FilterPanelEntryProps } from './FilterPanelEntry';

type FilterSimpleListProps<Value> = FilterPanelEntryProps &
  FilterChoice<Value> & {
    options: readonly FilterOption<Value>[];
    contentClassName?: string | undefined;
  };

/** A menu entry with a flat list of options. */
export function FilterSimpleList<Value>(props: FilterSimpleListProps<Value>) {
  // The props stay whole when passed as the choice, because pulling out mode and value separately
  // would lose the type link between them.
  return (
    <FilterPanelEntry {...props}>
      <FilterOptions options={props.options} choice={props} />
    </FilterPanelEntry>
  );
}
