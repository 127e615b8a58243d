import { expect, test } from 'vitest';
import { cleanDecimalText, parseDecimal, toDecimalText } from './decimalText';

test.each([
  ['12,5', 'en', 12.5],
  ['12,5', 'de', 12.5],
  ['12.5', 'de', 12.5],
  ['12,', 'de', 12],
  ['-,5', 'fr', -0.5],
  ['1,234', 'en', 1234],
  ['1,234', 'de', 1.234],
  ['1.234', 'de', 1234],
  ['1.234', 'fr', 1.234],
  ['0,125', 'en', 0.125],
  ['$1,234,567,890.50', 'de', 1_234_567_890.5],
  ['1.234.567,5', 'en', 1_234_567.5],
  ['1 234,5', 'sv', 1234.5],
  ['−3', 'sv', -3],
  ['١٢٫٥', 'ar', 12.5],
  ['１２．５', 'ja', 12.5],
  ['Fr. 50', 'de', 50],
  ['-SEK 5.00', 'en', -5],
  ['CHF-5.00', 'de', -5],
  ['12,5 €', 'de', 12.5],
  ['12 kr.', 'sv', 12],
  ['3.5h', 'en', 3.5],
  ['2 m', 'en', 2],
  ['2 miles', 'en', 2],
  ['0.30000000000000004', 'en', 0.30000000000000004],
  // None of these may become another number.
  ['12-14', 'en', null],
  ['1e5', 'en', null],
  ['15k', 'en', null],
  ['5 Mio.', 'de', null],
  ['2M', 'en', null],
  ['2 mln zł', 'pl', null],
  ['3万円', 'ja', null],
  ['1:30', 'en', null],
  ['1/2', 'en', null],
  ['1.2.3', 'en', null],
  ['12,34,5', 'en', null],
  ['12345678901234567', 'en', null],
  ['-', 'en', null],
])('%s in %s is %s', (text, locale, expected) => {
  expect(parseDecimal(cleanDecimalText(text), locale)).toBe(expected);
});

test.each(['en', 'de', 'sv', 'ar'])('a number is read back from the text in %s', (locale) => {
  for (const number of [0, -1234.567, 1e-7, 1e14, 0.1 + 0.2])
    expect(parseDecimal(toDecimalText(number, locale), locale)).toBe(number);
});
