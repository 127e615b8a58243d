/*
 * Checks that the hook shows a change before it is stored, saves it, and follows values that
 * arrive from outside. The tests play the service themselves: signIn provides the stored settings
 * with mocked save functions, and receive replaces them as a response would.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { UserSettingsRecordDateFormat } from '../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../model/enums/UserSettingsRecordTimeFormat';
import { type UserFormatSettings, UserFormatSettingsContext } from './UserFormatSettingsContext';
import { useUserSettingsTimeFormat } from './useUserSettingsTimeFormat';

const { MM_DD_YY, DD_MM_YY } = UserSettingsRecordDateFormat;
const { CLOCK_12, CLOCK_24 } = UserSettingsRecordTimeFormat;

afterEach(cleanup);

function signIn(stored: Partial<UserFormatSettings>) {
  let user: UserFormatSettings = { updateUserSettings: vi.fn(), updateUserDetails: vi.fn(), ...stored };
  const { result, rerender } = renderHook(useUserSettingsTimeFormat, {
    // Reads the variable at render time, so a rerender picks up the object that receive has
    // assigned.
    wrapper: ({ children }) => <UserFormatSettingsContext value={user}>{children}</UserFormatSettingsContext>,
  });
  return {
    user,
    result,
    receive(changes: Partial<UserFormatSettings>) {
      // The copy keeps the same mocks, so assertions on the user returned at the start also see
      // later calls.
      user = { ...user, ...changes };
      rerender();
    },
  };
}

test('returns the defaults when no user is signed in', () => {
  const { result } = renderHook(useUserSettingsTimeFormat);
  expect(result.current).toMatchObject({ dateFormat: MM_DD_YY, timeFormat: CLOCK_12, weekStartDay: 1 });
});

test('shows a new value immediately and saves it once', () => {
  const { user, result, receive } = signIn({ timeFormat: CLOCK_12 });
  act(() => result.current.setTimeFormat(CLOCK_24));
  expect(result.current.timeFormat).toBe(CLOCK_24);
  receive({ timeFormat: CLOCK_24 });
  expect(result.current.timeFormat).toBe(CLOCK_24);
  expect(user.updateUserSettings).toHaveBeenCalledExactlyOnceWith({ timeFormat: CLOCK_24 });
});

// No receive call comes between the two changes, so the stored value is still CLOCK_12 when the
// user returns to it. The second save is needed all the same, as the first has already sent
// CLOCK_24.
test('saves a change that is reverted before the service responds', () => {
  const { user, result } = signIn({ timeFormat: CLOCK_12 });
  act(() => result.current.setTimeFormat(CLOCK_24));
  act(() => result.current.setTimeFormat(CLOCK_12));
  expect(user.updateUserSettings).toHaveBeenLastCalledWith({ timeFormat: CLOCK_12 });
});

test('adopts a change from another device without saving it again', () => {
  // 8 is outside the range of 1 to 7, so the hook falls back to 1.
  const { user, result, receive } = signIn({ dateFormat: MM_DD_YY, firstDayOfWeek: 8 });
  expect(result.current.weekStartDay).toBe(1);
  receive({ dateFormat: DD_MM_YY, firstDayOfWeek: 7 });
  expect(result.current).toMatchObject({ dateFormat: DD_MM_YY, weekStartDay: 7 });
  expect(user.updateUserSettings).not.toHaveBeenCalled();
});
