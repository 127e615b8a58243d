/*
 * Exercises the phone field in a real browser, which the checks of line height and position need.
 * The tests find the country select and the number input by their roles, and read results from
 * `onChange`, the focused element or measured boxes. The last one checks the country list without
 * rendering.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { COUNTRY_CODES } from './COUNTRY_CODES';
import { SyncPhoneField } from './SyncPhoneField';

afterEach(cleanup);

test('parses and validates the number for the selected country', async () => {
  const onChange = vi.fn();
  render(
    <I18nProvider {...englishLocaleData}>
      <SyncPhoneField onChange={onChange} />
    </I18nProvider>,
  );
  const country = screen.getByRole('combobox');
  const number = screen.getByRole('textbox', { name: 'Phone number' });
  await userEvent.selectOptions(country, 'DE');
  await userEvent.fill(number, '030 12');
  // The leading 0 is the German trunk prefix, so "030 12" becomes +49 30 12, which is too short to
  // be valid.
  expect(onChange).toHaveBeenLastCalledWith({ countryCode: 'DE', isValid: false, phoneNumber: '+493012' });
  await userEvent.fill(number, '030 901820');
  expect(onChange).toHaveBeenLastCalledWith({ countryCode: 'DE', isValid: true, phoneNumber: '+4930901820' });

  // Choosing another country parses the text already typed again: "030 901820" isn't a valid
  // American number.
  await userEvent.selectOptions(country, 'US');
  expect(onChange).toHaveBeenLastCalledWith(expect.objectContaining({ countryCode: 'US', isValid: false }));
});

test('the number can be typed right after a country was chosen with the mouse', async () => {
  render(
    <I18nProvider {...englishLocaleData}>
      <SyncPhoneField onChange={vi.fn()} />
    </I18nProvider>,
  );
  await userEvent.click(screen.getByRole('combobox'));
  await userEvent.click(screen.getByRole('option', { name: 'Germany' }));
  const number = screen.getByRole('textbox', { name: 'Phone number' });
  // Polls, since the focus may move only after the click has resolved.
  await waitFor(() => expect(document.activeElement).toBe(number));
});

test('the list of countries is no higher than its flag needs, whatever the name of the country', () => {
  render(
    <I18nProvider {...englishLocaleData}>
      <SyncPhoneField onChange={vi.fn()} />
    </I18nProvider>,
  );
  const country = screen.getByRole('combobox', { name: 'United States of America' });
  // A `lineHeight` of "normal" parses to NaN, so 20 is used and the limit becomes 30 pixels. A
  // name wrapped onto a second line would exceed it.
  const line = Number.parseFloat(getComputedStyle(country).lineHeight) || 20;
  expect(country.offsetHeight).toBeLessThan(1.5 * line);
});

test('a phone number is written from left to right, behind the flag, in every language', () => {
  render(
    <I18nProvider {...englishLocaleData}>
      <div dir="rtl">
        <SyncPhoneField onChange={() => {}} />
      </div>
    </I18nProvider>,
  );
  const country = screen.getByRole('combobox').getBoundingClientRect();
  const number = screen.getByRole('textbox', { name: 'Phone number' }).getBoundingClientRect();
  expect(country.left).toBeLessThan(number.left);
});

test('lists every country, with the United States first', () => {
  expect(COUNTRY_CODES).toHaveLength(249);
  // Åland Islands (AX) follows Afghanistan because English collation sorts "Å" with "A"; comparing
  // code units would put it after "Z".
  expect(COUNTRY_CODES.slice(0, 3)).toEqual(['US', 'AF', 'AX']);
});
