/*
 * Configures the shared operator filter for text, phone, number and progress fields. Each
 * component chooses the list of operators and, where needed, its own input and its own way to show
 * the value in the pill. Values travel as strings in all of them. Numbers are stored in a form
 * that doesn't depend on the locale, and are parsed and formatted only at the edge, in the input
 * and the pill.
 */
import { useState } from 'react';
import { cleanDecimalText, parseDecimal, toDecimalText } from '../../../../base/decimalText';
import { useI18n } from '../../../../i18n/useI18n';
import { getInitialCountryCode } from '../../../kit/fields/phone/getInitialCountryCode';
import { formatPhoneNumber } from '../../../kit/fields/phone/phoneNumbers';
import { TextField } from '../../../kit/fields/TextField';
import { ProgressField } from '../editors/ProgressField';
import { hasContent } from '../editors/useFieldText';
import type { FieldFilterProps } from './FilterPill';
import { OperatorFilter, PRESENCE_OPTIONS } from './OperatorFilter';

const EQUALITY_OPTIONS = [
  ['eq', '_.filters.is'],
  ['!eq', '_.filters.is-not'],
] as const;
const CONTAINS_OPTIONS = [
  ['contains', '_.filters.contains'],
  ['!contains', '_.filters.does-not-contain'],
] as const;

const BASIC_OPERATORS = [...EQUALITY_OPTIONS, ...PRESENCE_OPTIONS];
const TEXT_OPERATORS = [...EQUALITY_OPTIONS, ...CONTAINS_OPTIONS, ...PRESENCE_OPTIONS];
/**
 * Same operators as for text, but for phone numbers the "contains" pair comes first.
 */
const PHONE_OPERATORS = [...CONTAINS_OPTIONS, ...EQUALITY_OPTIONS, ...PRESENCE_OPTIONS];
const NUMBER_OPERATORS = [
  ['eq', '_.filters.equals'],
  ['!eq', '_.filters.not-equals'],
  ['gt', '_.filters.greather-than'],
  ['lt', '_.filters.less-than'],
  ...PRESENCE_OPTIONS,
] as const;

/**
 * Kept outside the component so that each render passes the same object.
 */
const PHONE_INPUT = { type: 'tel' } as const;

interface DecimalInputProps {
  label: string;
  value: string;
  onChange: (value: string) => void;
}

export function TextFilter(props: FieldFilterProps) {
  return <OperatorFilter {...props} operators={TEXT_OPERATORS} />;
}

export function BasicStringFilter(props: FieldFilterProps) {
  return <OperatorFilter {...props} operators={BASIC_OPERATORS} />;
}

/** Conditions store the number as JavaScript writes it, so that they mean the same to members with other languages. */
function DecimalInput({ label, value, onChange }: DecimalInputProps) {
  const { locale } = useI18n();
  // Holds the text as the user typed it, because the stored number can't reproduce unfinished or
  // unusual spellings.
  const [typed, setTyped] = useState('');
  // Text that is not a number becomes an empty string, which an operator such as "eq" doesn't
  // store as a condition.
  const toValue = (text: string) => String(parseDecimal(text, locale) ?? '');
  // The typed text is shown as long as it still means the stored value. In a locale with a decimal
  // comma, typing "1,50" yields the value "1.5", and the field keeps "1,50" instead of jumping to
  // "1,5". If the value changes from outside or the input has just mounted, the two differ and the
  // stored number is formatted instead.
  const text = toValue(typed) === value ? typed : formatCondition(value, locale);
  return (
    <TextField
      inputMode="decimal"
      autoFocus
      aria-label={label}
      mode={hasContent(text) && !toValue(text) ? 'error' : 'default'}
      value={text}
      onChange={(nextText) => {
        // Both the typed text and the reported value come from the cleaned text, so that they
        // match in the next render.
        const cleaned = cleanDecimalText(nextText);
        setTyped(cleaned);
        onChange(toValue(cleaned));
      }}
      privateInSessionReplay
    />
  );
}

function formatCondition(value: string, locale: string): string {
  // Stored numbers use a decimal point, so they are parsed as English whatever the user's locale
  // is. A value that doesn't parse is shown unchanged.
  const number = parseDecimal(value, 'en');
  return number === null ? value : toDecimalText(number, locale);
}

export function NumberFilter(props: FieldFilterProps) {
  const { locale } = useI18n();
  return (
    <OperatorFilter
      {...props}
      operators={NUMBER_OPERATORS}
      formatValue={(value) => formatCondition(value, locale)}
      renderInput={(value, onChange) => (
        <DecimalInput label={props.customField.name} value={value} onChange={onChange} />
      )}
    />
  );
}

/** Returns a valid phone number in the usual form, and any other text as it is. */
function formatPillValue(value: string): string {
  return formatPhoneNumber(value, getInitialCountryCode()) ?? value;
}

export function PhoneFilter(props: FieldFilterProps) {
  return (
    <OperatorFilter
      {...props}
      operators={PHONE_OPERATORS}
      inputProps={PHONE_INPUT}
      formatValue={formatPillValue}
    />
  );
}

/**
 * An empty or unreadable value shows as 0. Clearing the field reports "0" rather than an empty
 * string, so "eq" is then stored as "eq:0" and still filters.
 */
export function ProgressFilter(props: FieldFilterProps) {
  return (
    <OperatorFilter
      {...props}
      operators={NUMBER_OPERATORS}
      renderInput={(value, onChange) => (
        <ProgressField
          label={props.customField.name}
          value={Number.parseFloat(value) || 0}
          onChange={(progress) => onChange(String(progress ?? 0))}
        />
      )}
    />
  );
}
