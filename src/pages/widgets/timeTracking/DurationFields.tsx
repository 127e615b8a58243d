import { clamp } from 'es-toolkit';
import { useLayoutEffect, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { TextField, type TextFieldHandle } from '../../kit/fields/TextField';
import './DurationFields.css';

/** Up to 999 hours, also in the form "1.5" or "1,5". */
const HOURS = /^\d{0,3}([.,]\d{0,2})?$/;
/** 90 minutes are another way to enter an hour and a half. */
const MAX_MINUTES = 99;

interface DurationFieldsProps {
  autoFocus?: boolean | undefined;
  seconds: number;
  /** Called with whole minutes, in seconds. */
  onChange: (seconds: number) => void;
}

/** The fields for a duration in hours and minutes. */
export function DurationFields({ autoFocus = false, seconds, onChange }: DurationFieldsProps) {
  const { formatMessage, formatNumber } = useI18n();
  const hoursField = useRef<TextFieldHandle>(null);
  const minutesField = useRef<TextFieldHandle>(null);
  const total = Math.floor(seconds / 60);
  const [hours, setHours] = useState(() => String(Math.floor(total / 60)));
  const [minutes, setMinutes] = useState(() => String(total % 60));
  // Otherwise the cursor is behind the old number, and typing 2 turns 1 hour into 12.
  useLayoutEffect(() => {
    if (autoFocus) hoursField.current?.select();
  }, [autoFocus]);
  const change = (nextHours: string, nextMinutes: string) => {
    if (!HOURS.test(nextHours)) return;
    const minuteText = nextMinutes.replace(/\D/g, '');
    setHours(nextHours);
    setMinutes(minuteText);
    const wholeMinutes = Math.round(Number(nextHours.replace(',', '.')) * 60) || 0;
    onChange((wholeMinutes + clamp(Number(minuteText), 0, MAX_MINUTES)) * 60);
  };
  const changeHours = (text: string) => {
    const [hourText = '', minuteText] = text.split(':');
    change(hourText, minuteText || minutes);
    // The user is typing a duration such as "1:30".
    if (minuteText !== undefined) minutesField.current?.select();
  };
  const getSuffix = (unit: string) =>
    formatNumber(0, { style: 'unit', unit, unitDisplay: 'narrow' })
      .replace(/\p{N}+/u, '')
      .trim();
  return (
    <span className="DurationFields">
      <TextField
        ref={hoursField}
        autoFocus={autoFocus}
        theme="crowded"
        inputMode="decimal"
        textAlign="end"
        aria-label={formatMessage('_.units.plural.hours')}
        value={hours}
        onChange={changeHours}
        endElement={<span aria-hidden>{getSuffix('hour')}</span>}
      />
      <TextField
        ref={minutesField}
        theme="crowded"
        inputMode="numeric"
        textAlign="end"
        maxLength={2}
        aria-label={formatMessage('_.units.plural.minutes')}
        value={minutes}
        onChange={(text) => change(hours, text)}
        endElement={<span aria-hidden>{getSuffix('minute')}</span>}
      />
    </span>
  );
}
