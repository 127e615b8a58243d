/*
 * Joins the headless picker to a `TextField`: `BareTimePicker` supplies the text, the ref and the
 * handlers, and the field shows them. The look and labelling props stay here, while the rest goes
 * on to the picker.
 */
import { TextField, type TextFieldTheme } from '../../fields/TextField';
import { BareTimePicker } from './BareTimePicker';

export interface TextFieldTimePickerProps {
  timestamp: number;
  minTimestamp?: number | undefined;
  theme?: TextFieldTheme | undefined;
  /**
   * Reaches both the picker, through the spread, and the field itself.
   */
  disabled?: boolean | undefined;
  id?: string | undefined;
  'aria-label'?: string | undefined;
  /**
   * Receives an object, so callers must read `timestamp` from it.
   */
  onChange: (time: { timestamp: number }) => void;
}

export function TextFieldTimePicker({
  theme,
  id,
  'aria-label': label,
  ...pickerProps
}: TextFieldTimePickerProps) {
  return (
    <BareTimePicker
      {...pickerProps}
      renderPicker={(text, ref, onChange, onFocus, onBlur) => (
        <div ref={ref}>
          <TextField
            id={id}
            aria-label={label}
            theme={theme}
            disabled={pickerProps.disabled}
            value={text}
            onChange={onChange}
            onFocus={onFocus}
            onBlur={onBlur}
          />
        </div>
      )}
    />
  );
}
