import { BareButton } from '../buttons/BareButton';
import './TogglePicker.css';

export interface TogglePickerProps<Value> {
  /** At least one. */
  options: readonly { value: Value; label: string }[];
  value?: Value | null | undefined;
  disabled?: boolean | undefined;
  onChange: (value: Value) => void;
}

/** Each click takes the next of a few options, the first after the last. */
export function TogglePicker<Value>({ options, value, disabled, onChange }: TogglePickerProps<Value>) {
  const index = options.findIndex((option) => option.value === value);
  // Without a value the first option is the one shown, so the next one is the second.
  const shownIndex = value === null || value === undefined ? 0 : index;
  const next = options[(shownIndex + 1) % options.length];
  return (
    <BareButton className="TogglePicker" disabled={disabled} onClick={() => next && onChange(next.value)}>
      {(options[index] ?? options[0])?.label}
    </BareButton>
  );
}
