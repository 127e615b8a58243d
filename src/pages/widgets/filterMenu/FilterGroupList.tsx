/*
 * Shows several groups of options in one panel, with a single choice across all of them: `props`
 * serves the entry and also each list of options. "Select all" therefore edits the common list of
 * values and has to keep those of the other groups.
 */
import { difference } from 'es-toolkit';
import type { ReactNode } from 'react';
import { FilterGroupHeadingOption } from './FilterGroupHeadingOption';
import { type FilterChoice, type FilterOption, FilterOptions } from './FilterOptions';
import { FilterPanelEntry, type FilterPanelEntryProps } from './FilterPanelEntry';

export interface FilterGroup<Value> {
  id: string;
  text: string;
  startAdornment?: ReactNode;
  options: readonly FilterOption<Value>[];
  selectAllHidden?: boolean | undefined;
}

type FilterGroupListProps<Value> = FilterPanelEntryProps &
  FilterChoice<Value> & { groups: readonly FilterGroup<Value>[] };

/** A menu entry whose options are grouped under headings. */
export function FilterGroupList<Value>(props: FilterGroupListProps<Value>) {
  // Undefined leaves the heading without a button, as in single mode, where only one value can be
  // chosen.
  const getSelectAll = ({ options, selectAllHidden }: FilterGroup<Value>) => {
    if (props.mode === 'single' || selectAllHidden) return undefined;
    const values = options.map(({ value }) => value);
    const others = difference(props.value, values);
    // An empty group counts as complete, so its button reports the same values again.
    const hasAll = values.every((value) => props.value.includes(value));
    // `others` holds nothing of this group, so adding all its values can't double one that was
    // already chosen.
    return () => props.onChange(hasAll ? others : [...others, ...values]);
  };
  return (
    <FilterPanelEntry {...props}>
      {props.groups.map((group) => (
        <fieldset key={group.id} aria-label={group.text}>
          <FilterGroupHeadingOption
            text={group.text}
            startAdornment={group.startAdornment}
            onSelectAll={getSelectAll(group)}
          />
          <FilterOptions options={group.options} choice={props} />
        </fieldset>
      ))}
    </FilterPanelEntry>
  );
}
