import { classNames } from '../utils/classNames';
import './RadioButton.css';

export interface RadioButtonProps<Value extends string | number> {
  value: Value;
  selectedValue: Value | null | undefined;
  onChange?: ((value: Value) => void) | undefined;
  /** Must be unique per radio group on a screen: the browser allows only one checked radio per name. */
  name?: string | undefined;
  disabled?: boolean | undefined;
  className?: string | undefined;
  theme?: 'default' | 'modern' | undefined;
  id?: string | undefined;
  'aria-label'?: string | undefined;
  'aria-labelledby'?: string | undefined;
}

/**
 * A native radio input, for choosing one option of a group. For an on/off choice with the same appearance,
 * use `RadioToggleButton`.
 */
export function RadioButton<Value extends string | number>({
  value,
  selectedValue,
  onChange,
  name = 'recurrentMove',
  disabled = false,
  className,
  theme = 'default',
  ...inputProps
}: RadioButtonProps<Value>) {
  return (
    <span
      className={classNames(
        'RadioButton',
        disabled && 'RadioButton--disabled',
        theme === 'modern' && 'RadioButton--themeModern',
        className,
      )}
    >
      <input
        {...inputProps}
        type="radio"
        name={name}
        value={value}
        checked={selectedValue === value}
        disabled={disabled}
        onChange={() => onChange?.(value)}
      />
    </span>
  );
}
