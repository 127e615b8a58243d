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
  /** In international form, or as typed while it makes no number. */
  phoneNumber: string;
}

export interface SyncPhoneFieldProps
  extends Pick<TextFieldProps, 'disabled' | 'endElement' | 'errorText' | 'mode' | 'name' | 'theme'> {
  onChange: (input: PhoneNumberInput) => void;
  ref?: Ref<TextFieldHandle> | undefined;
}

function getOwnCountry(): CountryCode {
  const own = getCountryCode()?.toUpperCase();
  return COUNTRY_CODES.find((code) => code === own) ?? 'US';
}

/** A telephone number in the country that the select in front names. */
export function SyncPhoneField({ onChange, ...fieldProps }: SyncPhoneFieldProps) {
  const { formatMessage } = useI18n();
  const [country, setCountry] = useState(getOwnCountry);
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
