/*
 * Checks which formats the hook saves for a country and that it leaves stored ones alone. The
 * country is mocked, but the choice between 12 and 24 hours comes from the Intl data of the
 * runtime.
 */
import { renderHook } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { UserFormatSettingsContext } from '../../../i18n/formatSettings/UserFormatSettingsContext';
import { getCountryCode } from '../../../i18n/timeZones/getCountryCode';
import { UserSettingsRecordDateFormat } from '../../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../../model/enums/UserSettingsRecordTimeFormat';
import { useInitialFormats } from './useInitialFormats';

vi.mock('../../../i18n/timeZones/getCountryCode', () => ({ getCountryCode: vi.fn() }));

const { DD_MM_YY, MM_DD_YY } = UserSettingsRecordDateFormat;
const { CLOCK_12, CLOCK_24 } = UserSettingsRecordTimeFormat;
const updateUserSettings = vi.fn();
beforeEach(() => void updateUserSettings.mockClear());

// Each format is decided separately, but both go into one call, as the first row shows. Australia
// gets only the date and Japan only the time, because Japan is on the month-first list.
test.each([
  ['gb', null, null, [[{ dateFormat: DD_MM_YY, timeFormat: CLOCK_24 }]]],
  ['gb', MM_DD_YY, CLOCK_12, []],
  ['au', null, null, [[{ dateFormat: DD_MM_YY }]]],
  ['jp', null, null, [[{ timeFormat: CLOCK_24 }]]],
  ['us', null, null, []],
  [null, null, null, []],
])('in the country %s, with the stored formats %s and %s, it saves %j', (country, date, time, saved) => {
  vi.mocked(getCountryCode).mockReturnValue(country);
  const value = { dateFormat: date, timeFormat: time, updateUserSettings, updateUserDetails() {} };
  const { rerender } = renderHook(useInitialFormats, {
    wrapper: ({ children }) => (
      <UserFormatSettingsContext value={{ ...value }}>{children}</UserFormatSettingsContext>
    ),
  });
  // Both formats are still as they were, so a repeated save would show up as a second call.
  rerender();
  expect(updateUserSettings.mock.calls).toEqual(saved);
});
