/*
 * Keeps the selected country and the typed text as state, and reports the parsed number to the
 * parent. Typing and choosing a country both go through `change`, which stores the pair, parses
 * the text for that country and calls `onChange` once. The parent hears nothing before the first
 * edit.
 */
import { parsePhoneNumberFromString } from 'libphonenumber-js/max';
import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { TextField, type TextFieldHandle, type TextFieldProps } from '../TextField';
import type { CountryCode } from './COUNTRY_CODES';
import { CountrySelect } from './CountrySelect';
import { getInitialCountryCode } from './getInitialCountryCode';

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

/** A phone number input with a country selector that determines how the number is parsed. */
export function SyncPhoneField({ onChange, ref, ...fieldProps }: SyncPhoneFieldProps) {
  const { formatMessage } = useI18n();
  const [country, setCountry] = useState(getInitialCountryCode);
  const [text, setText] = useState('');
  const numberRef = useRef<TextFieldHandle>(null);
  // React commits children first, so the inner field's handle is attached before this runs, and
  // the parent gets the same handle that `numberRef` holds.
  useImperativeHandle(ref, () => numberRef.current as TextFieldHandle);

  const label = formatMessage('SyncPhoneField.placeholder');

  const change = (newCountry: CountryCode, newText: string) => {
    setCountry(newCountry);
    setText(newText);
    // Uses the arguments, because the state still holds the old values during this call. For DE,
    // "030 901820" gives +4930901820. Text that can't be parsed, such as an empty string, is
    // passed on as it is and is invalid.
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
      ref={numberRef}
      type="tel"
      autoComplete="tel"
      aria-label={label}
      placeholder={label}
      value={text}
      onChange={(newText) => change(country, newText)}
      privateInSessionReplay
      startElement={
        <CountrySelect
          value={country}
          disabled={fieldProps.disabled}
          onChange={(code) => change(code, text)}
          numberRef={numberRef}
        />
      }
    />
  );
}
