import { BareButton } from '../buttons/BareButton';
import './TogglePicker.css';

export interface TogglePickerProps<Value> {
  /** Names what the options are for. The button's text is only the current option. */
  label: string;
  /** Must not be empty. */
  options: readonly { value: Value; label: string }[];
  value?: Value | null | undefined;
  disabled?: boolean | undefined;
  onChange: (value: Value) => void;
}

/** A button that cycles through a few options, advancing by one on each click. */
export function TogglePicker<Value>({ label, options, value, disabled, onChange }: TogglePickerProps<Value>) {
  const index = options.findIndex((option) => option.value === value);
  // Without a value the first option is shown, so a click selects the second.
  const shownIndex = value === null || value === undefined ? 0 : index;
  const next = options[(shownIndex + 1) % options.length];
  const text = (options[index] ?? options[0])?.label;
  return (
    <BareButton
      className="TogglePicker"
      aria-label={`${label}: ${text}`}
      disabled={disabled}
      // Among two options, a double click would lead back to the same one.
      data-repeatable={options.length > 2 || undefined}
      onClick={() => next && onChange(next.value)}
    >
      {text}
    </BareButton>
  );
}
