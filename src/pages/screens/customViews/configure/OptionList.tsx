/*
 * Maps options to menu items and marks the one equal to `selected`. It holds no state, so the
 * parent must pass the new value back.
 */
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';

interface OptionListProps<Value> {
  /**
   * Values serve as React keys, so they must be unique.
   */
  options: readonly { readonly value: Value; readonly text: string }[];
  selected: Value | undefined;
  onChange: (value: Value) => void;
}

/** A list from which one option is chosen. */
export function OptionList<Value extends string>({ options, selected, onChange }: OptionListProps<Value>) {
  return options.map(({ value, text }) => (
    <DropdownMenuItem
      key={value}
      selected={value === selected}
      aria-pressed={value === selected}
      onClick={() => onChange(value)}
    >
      {text}
    </DropdownMenuItem>
  ));
}
