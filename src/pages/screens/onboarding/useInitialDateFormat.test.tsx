/*
 * Checks that the hook saves the day-first order once, and only if the country is known, is not on
 * its month-first list and no order is stored.
 */
import { renderHook } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { UserFormatSettingsContext } from '../../../i18n/formatSettings/UserFormatSettingsContext';
import { getCountryCode } from '../../../i18n/timeZones/getCountryCode';
import { UserSettingsRecordDateFormat } from '../../../model/enums/UserSettingsRecordDateFormat';
import { useInitialDateFormat } from './useInitialDateFormat';

vi.mock('../../../i18n/timeZones/getCountryCode', () => ({ getCountryCode: vi.fn() }));

const { DD_MM_YY, MM_DD_YY } = UserSettingsRecordDateFormat;
const updateUserSettings = vi.fn();
// The rows share one spy, so calls from an earlier row would otherwise be counted again.
beforeEach(() => void updateUserSettings.mockClear());

test.each([
  ['gb', null, [[{ dateFormat: DD_MM_YY }]]],
  ['gb', MM_DD_YY, []],
  ['us', null, []],
  ['jp', null, []],
  [null, null, []],
])('in the country %s, with the stored order %s, it saves %j', (country, dateFormat, saved) => {
  vi.mocked(getCountryCode).mockReturnValue(country);
  const value = { dateFormat, updateUserSettings, updateUserDetails() {} };
  const { rerender } = renderHook(useInitialDateFormat, {
    wrapper: ({ children }) => (
      <UserFormatSettingsContext value={{ ...value }}>{children}</UserFormatSettingsContext>
    ),
  });
  // The spy stores nothing, so the order is as unset as before. The exact list of calls then shows
  // that another render does not save again.
  rerender();
  expect(updateUserSettings.mock.calls).toEqual(saved);
});
