import { isBefore, startOfDay } from 'date-fns';
import { type KeyboardEvent, useId, useLayoutEffect, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { TextField, type TextFieldHandle } from '../../fields/TextField';
import { TextFieldTimePicker } from '../time/TextFieldTimePicker';
import { parseTypedDate } from './parseTypedDate';
import './DateTimePicker2Form.css';

interface DateTimePicker2FormProps {
  timestamp: number;
  now: number;
  blockPastDays: boolean;
  canSetTime: boolean;
  disabled: boolean;
  onDateChange: (timestamp: number) => void;
  onTimeChange: (timestamp: number) => void;
}

/** Combines the typed date with the time of `timestamp`. Returns null for a past day if those are blocked. */
function getCandidate(typed: Date, props: DateTimePicker2FormProps): number | null {
  const { timestamp, now, blockPastDays } = props;
  const candidate = new Date(timestamp).setFullYear(typed.getFullYear(), typed.getMonth(), typed.getDate());
  return blockPastDays && isBefore(candidate, startOfDay(now)) ? null : candidate;
}

export function DateTimePicker2Form(props: DateTimePicker2FormProps) {
  const { timestamp, now, blockPastDays, canSetTime, disabled, onDateChange, onTimeChange } = props;
  const { formatDateAs, formatMessage, locale, momentParams } = useI18n();
  const dateId = useId();
  const timeId = useId();
  const dateField = useRef<TextFieldHandle>(null);
  const [typedText, setTypedText] = useState<string | null>(null);

  /** What is typed next replaces the date. */
  const selectDate = () => {
    const input = dateField.current?.inputRef.current;
    if (input && input === document.activeElement) input.select();
  };
  const isTyping = typedText !== null;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when a typed date has been applied
  useLayoutEffect(() => {
    if (!isTyping) selectDate();
  }, [isTyping]);
  const isFirstPress = useRef(false);

  const applyTypedDate = () => {
    if (typedText === null) return;
    setTypedText(null);
    const typed = parseTypedDate(typedText, {
      patterns: momentParams.dateTextFieldFormatters,
      locale,
      now,
      isUpcoming: blockPastDays,
    });
    const candidate = typed && getCandidate(typed, props);
    if (candidate !== null && candidate !== timestamp) onDateChange(candidate);
  };

  const handleKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.nativeEvent.isComposing || typedText === null) return;
    // Only the next Enter submits the surrounding form, once the user has seen how the text was understood.
    event.preventDefault();
    applyTypedDate();
  };

  return (
    <div className="DateTimePicker2Form" data-autofocus-inside>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: handles events bubbling from the field */}
      <div
        className="DateTimePicker2Form__field"
        onKeyDown={handleKeyDown}
        onPointerDown={({ target }) => {
          isFirstPress.current = target !== document.activeElement;
        }}
        // After this event, the browser places the caret.
        onClick={() => isFirstPress.current && setTimeout(selectDate)}
      >
        <label htmlFor={dateId}>{formatMessage('DateTimePicker2.form.date')}</label>
        <TextField
          ref={dateField}
          id={dateId}
          theme="crowded"
          disabled={disabled}
          value={typedText ?? formatDateAs(timestamp, momentParams.dateTextField)}
          onChange={setTypedText}
          onFocus={selectDate}
          onBlur={applyTypedDate}
        />
      </div>
      {canSetTime && (
        <div className="DateTimePicker2Form__field">
          <label htmlFor={timeId}>{formatMessage('DateTimePicker2.form.time')}</label>
          <TextFieldTimePicker
            id={timeId}
            theme="crowded"
            disabled={disabled}
            timestamp={timestamp}
            minTimestamp={blockPastDays ? now : undefined}
            onChange={(time) => onTimeChange(time.timestamp)}
          />
        </div>
      )}
    </div>
  );
}
