import 'flag-icons/css/flag-icons.min.css';
import type { RefObject } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { BareSelect } from '../../selects/BareSelect';
import type { TextFieldHandle } from '../TextField';
import { COUNTRY_CODES, type CountryCode, getCountryMessageId } from './COUNTRY_CODES';
import './CountrySelect.css';

interface CountrySelectProps {
  value: CountryCode;
  disabled?: boolean | undefined;
  onChange: (country: CountryCode) => void;
  /** The field of the number, which the user fills in next. */
  numberRef: RefObject<TextFieldHandle | null>;
}

/** Shows the flag of a phone number's country, and opens the list of countries. */
export function CountrySelect({ value, disabled, onChange, numberRef }: CountrySelectProps) {
  const { formatMessage } = useI18n();
  return (
    <span className="CountrySelect">
      <BareSelect
        aria-label={formatMessage(getCountryMessageId(value))}
        disabled={disabled}
        options={COUNTRY_CODES.map((code) => ({
          value: code,
          label: formatMessage(getCountryMessageId(code)),
        }))}
        value={value}
        onChange={(code) => onChange(code as CountryCode)}
        focusAfterChoice={() => numberRef.current?.focus()}
        renderLabel={() => <span className={`fi fi-${value.toLowerCase()}`} aria-hidden />}
      />
    </span>
  );
}
