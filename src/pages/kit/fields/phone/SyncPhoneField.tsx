import 'flag-icons/css/flag-icons.min.css';
import { parsePhoneNumberFromString } from 'libphonenumber-js/max';
import { type Ref, useState } from 'react';
import { getCountryCode } from '../../../../i18n/timeZones/getCountryCode';
import { useI18n } from '../../../../i18n/useI18n';
import { BareSelect } from '../../selects/BareSelect';
import { TextField, type TextFieldHandle, type TextFieldProps } from '../TextField';
import { COUNTRY_CODES, type CountryCode, getCountryMessageId } from './COUNTRY_CODES';
import './SyncPhoneField.css';

export interface PhoneNumberInput {
  countryCode: CountryCode;
  isValid: boolean;
  /** The number in international format, or the raw text if it can't be parsed. */
  phoneNumber: string;
}

export interface SyncPhoneFieldProps
  extends Pick<TextFieldProps, 'disabled' | 'endElement' | 'errorText' | 'mode' | 'name' | 'theme'> {
  onChange: (input: PhoneNumberInput) => void;
  ref?: Ref<TextFieldHandle> | undefined;
}

function getDefaultCountry(): CountryCode {
  const detected = getCountryCode()?.toUpperCase();
  return COUNTRY_CODES.find((code) => code === detected) ?? 'US';
}

/** A phone number input with a country selector that determines how the number is parsed. */
export function SyncPhoneField({ onChange, ...fieldProps }: SyncPhoneFieldProps) {
  const { formatMessage } = useI18n();
  const [country, setCountry] = useState(getDefaultCountry);
  const [text, setText] = useState('');

  const label = formatMessage('SyncPhoneField.placeholder');

  const change = (newCountry: CountryCode, newText: string) => {
    setCountry(newCountry);
    setText(newText);
    const number = parsePhoneNumberFromString(
      newText,
      newCountry as Parameters<typeof parsePhoneNumberFromString>[1],
    );
    onChange({
      countryCode: newCountry,
      isValid: number?.isValid() ?? false,
      phoneNumber: number?.number ?? newText,
    });
  };

  return (
    <TextField
      {...fieldProps}
      type="tel"
      autoComplete="tel"
      aria-label={label}
      placeholder={label}
      value={text}
      onChange={(newText) => change(country, newText)}
      privateInSessionReplay
      startElement={
        <span className="SyncPhoneField__country">
          <BareSelect
            aria-label={formatMessage(getCountryMessageId(country))}
            disabled={fieldProps.disabled}
            options={COUNTRY_CODES.map((code) => ({
              value: code,
              label: formatMessage(getCountryMessageId(code)),
            }))}
            value={country}
            onChange={(code) => change(code as CountryCode, text)}
            renderLabel={() => <span className={`fi fi-${country.toLowerCase()}`} aria-hidden />}
          />
        </span>
      }
    />
  );
}
