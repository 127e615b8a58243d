/*
 * Renders a list of options for either a single or a multiple choice. The choice's mode decides
 * how a row is matched against the current value and what a click reports.
 */
import { isEqual } from 'es-toolkit';
import { FilterMultiSelectionOption } from './FilterMultiSelectionOption';
import type { FilterEntryProps } from './FilterRootOption';

export interface FilterOption<Value> extends FilterEntryProps {
  id: string;
  value: Value;
}

/** The selected value or values and the change callback. */
export type FilterChoice<Value> =
  | { mode: 'single'; value: Value | null | undefined; onChange: (value: Value) => void }
  | {
      mode: 'multiple';
      value: readonly Value[];
      onChange: (value: Value[]) => void;
      onOptionClick?: ((value: Value) => void) | undefined;
    };

interface FilterOptionsProps<Value> {
  options: readonly FilterOption<Value>[];
  choice: FilterChoice<Value>;
}

export function FilterOptions<Value>({ options, choice }: FilterOptionsProps<Value>) {
  // A single value is compared by content, so an equal copy of an object counts as selected.
  // Multiple values are matched with includes, so objects there must be the same references as in
  // the options.
  const isSelected = (value: Value) =>
    choice.mode === 'single' ? isEqual(choice.value, value) : choice.value.includes(value);
  // With ['a', 'b'] selected, choosing 'a' reports ['b'] and choosing 'c' reports ['a', 'b', 'c'];
  // the given array is never mutated.
  const choose = (value: Value) => {
    if (choice.mode === 'single') return choice.onChange(value);
    choice.onOptionClick?.(value);
    choice.onChange(
      isSelected(value) ? choice.value.filter((other) => other !== value) : [...choice.value, value],
    );
  };
  return options.map(({ id, value, ...row }) => (
    <FilterMultiSelectionOption
      key={id}
      {...row}
      isSelected={isSelected(value)}
      onToggle={() => choose(value)}
    />
  ));
}
