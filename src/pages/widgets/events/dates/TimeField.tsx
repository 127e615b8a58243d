import { BareTimePicker } from '../../../kit/pickers/time/BareTimePicker';
import './TimeField.css';

interface TimeFieldProps {
  /** Names what the time is for. */
  label: string;
  /** In epoch milliseconds. */
  value: number;
  /** For the end of an event, its start. */
  start?: number | undefined;
  onChange: (time: number) => void;
  disabled?: boolean | undefined;
}

/** A time that can be typed or picked from a list. */
export function TimeField({ label, value, start, onChange, disabled = false }: TimeFieldProps) {
  return (
    <BareTimePicker
      align="right"
      timestamp={value}
      startTimestamp={start}
      disabled={disabled}
      onChange={({ timestamp }) => onChange(timestamp)}
      renderPicker={(text, ref, onTextChange, onFocus, onBlur) => (
        <input
          ref={ref}
          type="text"
          className="TimeField"
          aria-label={label}
          autoComplete="off"
          value={text}
          disabled={disabled}
          onChange={(event) => onTextChange(event.target.value)}
          onFocus={(event) => {
            const { target } = event;
            // Shorter text must not move the fields beside it.
            target.style.minInlineSize = `${target.getBoundingClientRect().width}px`;
            onFocus?.();
          }}
          onBlur={onBlur && (() => onBlur())}
        />
      )}
    />
  );
}
