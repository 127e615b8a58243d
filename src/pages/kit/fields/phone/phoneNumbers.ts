import {
  type PhoneNumber,
  parseIncompletePhoneNumber,
  parsePhoneNumberFromString,
} from 'libphonenumber-js/max';
import type { CountryCode } from './COUNTRY_CODES';

/** What the phone editor holds while it is open. */
export interface PhoneEdit {
  countryCode: CountryCode;
  isValid: boolean;
  /** In E.164 format or, if the text can't be read, its digits. */
  phoneNumber: string;
  /** The text in the input. */
  value: string;
}

/** Returns undefined if there is more than a number, as in "212 555 0143 (home)". */
function parse(text: string, country?: CountryCode): PhoneNumber | undefined {
  const defaultCountry = country as Exclude<Parameters<typeof parsePhoneNumberFromString>[1], object>;
  return parsePhoneNumberFromString(text, { ...(defaultCountry && { defaultCountry }), extract: false });
}

/** An extension can't be stored, and leaving it out without a word would lose it. */
const isStorable = (number: PhoneNumber): boolean => number.isValid() && !number.ext;

/** Returns the number in the form that is usual in `country`, or null if it isn't a valid number. */
export function formatPhoneNumber(text: string, country: CountryCode): string | null {
  const number = parse(text);
  if (!number?.isValid()) return null;
  return number.country === country ? number.formatNational() : number.formatInternational();
}

/** Starts to edit a stored number. */
export function openPhoneNumber(text: string, country: CountryCode): PhoneEdit {
  const number = parse(text);
  if (!number) return { countryCode: country, isValid: false, phoneNumber: '', value: '' };
  return {
    countryCode: (number.country as CountryCode | undefined) ?? country,
    isValid: number.isValid(),
    phoneNumber: number.number,
    value: number.nationalNumber,
  };
}

/** A complete number of another country also changes the country. It can begin with "00" instead of "+". */
export function typePhoneNumber({ countryCode }: PhoneEdit, value: string): PhoneEdit {
  const dialled = value.replace(/^\s*00(?=\s*[1-9])/, '+');
  const international = parse(dialled);
  const text = parseIncompletePhoneNumber(dialled);
  if (international?.country && international.country !== countryCode && international.number === text) {
    return {
      countryCode: international.country as CountryCode,
      isValid: isStorable(international),
      phoneNumber: international.number,
      value,
    };
  }
  const national = parse(dialled, countryCode);
  return {
    countryCode,
    isValid: !!national && isStorable(national),
    phoneNumber: national?.number ?? text,
    value,
  };
}

/** Keeps the digits if they are a number of the new country too. */
export function changePhoneCountry({ countryCode, value }: PhoneEdit, country: CountryCode): PhoneEdit {
  const current = parse(value, countryCode);
  const number = current && parse(current.nationalNumber, country);
  const nextValue = number?.country === country ? number.nationalNumber : '';
  return {
    countryCode: country,
    isValid: number?.isValid() ?? false,
    phoneNumber: number?.number ?? nextValue,
    value: nextValue,
  };
}
