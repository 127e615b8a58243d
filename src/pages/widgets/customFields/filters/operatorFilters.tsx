import { getInitialCountryCode } from '../../../kit/fields/phone/getInitialCountryCode';
import { ProgressField } from '../editors/ProgressField';
import { formatPhoneNumber } from '../editors/phoneNumbers';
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
const PHONE_OPERATORS = [...CONTAINS_OPTIONS, ...EQUALITY_OPTIONS, ...PRESENCE_OPTIONS];
const NUMBER_OPERATORS = [
  ['eq', '_.filters.equals'],
  ['!eq', '_.filters.not-equals'],
  ['gt', '_.filters.greather-than'],
  ['lt', '_.filters.less-than'],
  ...PRESENCE_OPTIONS,
] as const;

const NUMBER_INPUT = { inputMode: 'decimal' } as const;
const PHONE_INPUT = { type: 'tel' } as const;

export function TextFilter(props: FieldFilterProps) {
  return <OperatorFilter {...props} operators={TEXT_OPERATORS} />;
}

export function BasicStringFilter(props: FieldFilterProps) {
  return <OperatorFilter {...props} operators={BASIC_OPERATORS} />;
}

export function NumberFilter(props: FieldFilterProps) {
  return (
    <OperatorFilter
      {...props}
      operators={NUMBER_OPERATORS}
      inputProps={NUMBER_INPUT}
      clean={(text) => text.replace(/[^\d.,-]/g, '')}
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
