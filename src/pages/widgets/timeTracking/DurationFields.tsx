import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { toLatinDigits } from '../../../base/toLatinDigits';
import { useI18n } from '../../../i18n/useI18n';
import { TextField, type TextFieldHandle } from '../../kit/fields/TextField';
import './DurationFields.css';

/** Up to 999 hours, also in the form "1.5" or "1,5". */
const HOURS = /^\d{0,3}([.,]\d{0,2})?$/;
/** 90 minutes are another way to enter an hour and a half. */
const MINUTES = /^\d{0,2}$/;
/** Hours that are followed by minutes, as in "1:30", "1h 30m" and "1 30". */
const HOURS_AND_MINUTES = /^([\d.,]+)(?::|\s*h\p{L}*\s*|\s+)(\d*)\s*m?\p{L}*$/iu;
const ONLY_MINUTES = /^(\d+)\s*m\p{L}*$/iu;

interface DurationFieldsProps {
  autoFocus?: boolean | undefined;
  seconds: number;
  /** Called with whole minutes, in seconds. */
  onChange: (seconds: number) => void;
}

/** The fields for a duration in hours and minutes. */
export function DurationFields({ autoFocus = false, seconds, onChange }: DurationFieldsProps) {
  const { formatMessage, formatNumber } = useI18n();
  const minutesField = useRef<TextFieldHandle>(null);
  const total = Math.floor(seconds / 60);
  const [hours, setHours] = useState(() => String(Math.floor(total / 60)));
  const [minutes, setMinutes] = useState(() => String(total % 60));
  const areHoursValid = HOURS.test(hours);
  const areMinutesValid = MINUTES.test(minutes);
  const change = (nextHours: string, nextMinutes: string) => {
    setHours(nextHours);
    setMinutes(nextMinutes);
    const isValid = HOURS.test(nextHours) && MINUTES.test(nextMinutes);
    const wholeMinutes = Math.round(Number(nextHours.replace(',', '.')) * 60) || 0;
    // Without a duration, the surrounding form can't be submitted until the user has corrected the text.
    onChange(isValid ? (wholeMinutes + Number(nextMinutes)) * 60 : 0);
  };
  const changeToMinutes = (count: string) =>
    change(String(Math.floor(Number(count) / 60)), String(Number(count) % 60));
  /** The name of a unit arrives letter by letter, also that of the hours after the space in "2 hours". */
  const changeMinutes = (typed: string) => {
    const text = toLatinDigits(typed).replace(/\s/g, '');
    // After the space in "45 min", the 45 is in the field for the hours.
    if (/^m/i.test(text) && /^\d+$/.test(hours)) changeToMinutes(hours);
    else change(hours, /\dh/i.test(text) ? text : text.replace(/\p{L}/gu, ''));
  };
  const changeHours = (typed: string) => {
    const text = toLatinDigits(typed).trimStart();
    const [, hourText, minuteText] = HOURS_AND_MINUTES.exec(text) ?? [];
    const [, onlyMinutes] = ONLY_MINUTES.exec(text) ?? [];
    if (onlyMinutes) {
      flushSync(() => changeToMinutes(onlyMinutes));
      // The rest of "45min" must not become part of the hours.
      minutesField.current?.focus();
    } else if (hourText) {
      // The user is typing a duration such as "1:30". A later render would undo the selection.
      flushSync(() => change(hourText, minuteText || '0'));
      if (!minuteText) minutesField.current?.select();
    } else {
      // The old minutes don't belong to "1.5".
      change(text, /[.,]/.test(text) ? '0' : minutes);
    }
  };
  const getSuffix = (unit: string) =>
    formatNumber(0, { style: 'unit', unit, unitDisplay: 'narrow' })
      .replace(/\p{N}+/u, '')
      .trim();
  return (
    <span className="DurationFields">
      <TextField
        autoFocus={autoFocus && 'select'}
        theme="crowded"
        inputMode="decimal"
        textAlign="end"
        aria-label={formatMessage('_.units.plural.hours')}
        mode={areHoursValid ? 'default' : 'error'}
        value={hours}
        onChange={changeHours}
        endElement={<span aria-hidden>{getSuffix('hour')}</span>}
      />
      <TextField
        ref={minutesField}
        theme="crowded"
        inputMode="numeric"
        textAlign="end"
        aria-label={formatMessage('_.units.plural.minutes')}
        mode={areMinutesValid ? 'default' : 'error'}
        value={minutes}
        onChange={changeMinutes}
        endElement={<span aria-hidden>{getSuffix('minute')}</span>}
      />
    </span>
  );
}
