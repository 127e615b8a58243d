/*
 * Types text into an empty field for American numbers and checks the resulting edit: the country
 * it ends up with, the E.164 number and its validity.
 */
import { expect, test } from 'vitest';
import { openPhoneNumber, typePhoneNumber } from './phoneNumbers';

test.each([
  ['(212) 555-0143', 'US', '+12125550143'],
  ['+49 30 901820', 'DE', '+4930901820'],
  ['0049 30 901820', 'DE', '+4930901820'],
  ['00 1 212 555 0143', 'US', '+12125550143'],
])('in a field for American numbers, %s is a number of the country "%s": %s', (text, country, expected) => {
  const edit = typePhoneNumber(openPhoneNumber('', 'US'), text);
  expect(edit).toMatchObject({ phoneNumber: expected, isValid: true });
  expect(edit.countryCode).toBe(country);
});

test.each(['512-555-0120 x12', '+49 30 901820 ext. 3'])(
  '%s is invalid, because the extension would be lost',
  (text) => {
    // The number before the extension can be read, but having an `ext` is enough to make the edit
    // invalid. The typed text stays in `value`.
    expect(typePhoneNumber(openPhoneNumber('', 'US'), text)).toMatchObject({ isValid: false, value: text });
  },
);
