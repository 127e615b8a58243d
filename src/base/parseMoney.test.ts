/*
 * Runs typed amounts through the parser and compares amount and currency as one string. Each row
 * gives the text, the field's currency, the locale and the expected result, so the same sign can
 * be tried in different fields.
 */
import { expect, test } from 'vitest';
import { parseMoney } from './parseMoney';

// The field's currency is tried before the search through all currencies: "$5" stays CAD in a CAD
// field but becomes USD in an English EUR field. "€" alone does resolve to EUR, so its null comes
// from the missing amount.
test.each([
  // The typed currency replaces the chosen one.
  ['250 €', 'USD', 'en', '250 EUR'],
  ['€1.200,50', 'USD', 'en', '1200.5 EUR'],
  ['EUR 80', 'USD', 'en', '80 EUR'],
  ['80eur', 'USD', 'en', '80 EUR'],
  ['-£5', 'USD', 'en', '-5 GBP'],
  ['R$ 5', 'USD', 'en', '5 BRL'],
  ['250 zł', 'USD', 'en', '250 PLN'],
  ['$5', 'EUR', 'en', '5 USD'],
  ['US$ 5', 'EUR', 'en', '5 USD'],
  ['5 US$', 'EUR', 'de', '5 USD'],
  ['A$5', 'EUR', 'de', '5 AUD'],
  ['$5', 'EUR', 'en-CA', '5 CAD'],
  ['￥5', 'EUR', 'ja', '5 JPY'],
  // Several currencies share these signs.
  ['$5', 'CAD', 'en', '5 CAD'],
  ['¥5', 'CNY', 'en', '5 CNY'],
  ['12 kr.', 'NOK', 'sv', '12 NOK'],
  ['12 kr', 'USD', 'en', null],
  // Other ways to write the chosen currency.
  ['1,234.5', 'EUR', 'en', '1234.5 EUR'],
  ['1.295,- €', 'EUR', 'de', '1295 EUR'],
  ['Fr. 95.––', 'CHF', 'de', '95 CHF'],
  ['US$5', 'USD', 'en', '5 USD'],
  ['$5 USD', 'USD', 'en', '5 USD'],
  ['Fr. 50', 'CHF', 'de', '50 CHF'],
  ['50 euros', 'EUR', 'en', '50 EUR'],
  ['50 euros', 'EUR', 'fr', '50 EUR'],
  ['5 рублей', 'RUB', 'ru', '5 RUB'],
  ['5 ر.س', 'SAR', 'ar', '5 SAR'],
  ['Rs. 500', 'INR', 'en', '500 INR'],
  ['5元', 'CNY', 'zh-CN', '5 CNY'],
  ['NT$5', 'TWD', 'zh-TW', '5 TWD'],
  // None of these is an amount in dollars.
  ['50 pounds', 'USD', 'en', null],
  ['₿5', 'USD', 'en', null],
  ['5h', 'USD', 'en', null],
  ['5m', 'USD', 'en', null],
  ['5k', 'USD', 'en', null],
  ['€', 'USD', 'en', null],
])('%s in a field with %s in %s is %s', (text, currency, locale, expected) => {
  const money = parseMoney(text, currency, locale);
  // Null stays null here, which tells a rejected text from a parsed one.
  expect(money && `${money.amount} ${money.currency}`).toBe(expected);
});
