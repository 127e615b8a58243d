import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { UserSettingsRecordTimeFormat } from '../../model/enums/UserSettingsRecordTimeFormat';
import { type UserFormatSettings, UserFormatSettingsContext } from './UserFormatSettingsContext';
import { useUserSettingsTimeFormat } from './useUserSettingsTimeFormat';

const { CLOCK_12, CLOCK_24 } = UserSettingsRecordTimeFormat;

afterEach(cleanup);

function signIn(stored: Partial<UserFormatSettings>) {
  let user: UserFormatSettings = { updateUserSettings: vi.fn(), updateUserDetails: vi.fn(), ...stored };
  const { result, rerender } = renderHook(useUserSettingsTimeFormat, {
    wrapper: ({ children }) => <UserFormatSettingsContext value={user}>{children}</UserFormatSettingsContext>,
  });
  return {
    user,
    result,
    receive(changes: Partial<UserFormatSettings>) {
      user = { ...user, ...changes };
      rerender();
    },
  };
}

test('without a signed-in user the defaults hold', () => {
  const { result } = renderHook(useUserSettingsTimeFormat);
  expect(result.current).toMatchObject({ dateFormat: 0, timeFormat: CLOCK_12, weekStartDay: 1 });
});

test('a choice shows at once and is saved once', () => {
  const { user, result, receive } = signIn({ timeFormat: CLOCK_12 });
  act(() => result.current.setTimeFormat(CLOCK_24));
  expect(result.current.timeFormat).toBe(CLOCK_24);
  receive({ timeFormat: CLOCK_24 });
  expect(result.current.timeFormat).toBe(CLOCK_24);
  expect(user.updateUserSettings).toHaveBeenCalledExactlyOnceWith({ timeFormat: CLOCK_24 });
});

test('a choice taken back before the service answers is saved too', () => {
  const { user, result } = signIn({ timeFormat: CLOCK_12 });
  act(() => result.current.setTimeFormat(CLOCK_24));
  act(() => result.current.setTimeFormat(CLOCK_12));
  expect(user.updateUserSettings).toHaveBeenLastCalledWith({ timeFormat: CLOCK_12 });
});

test("another device's choice is taken over and not saved again", () => {
  const { user, result, receive } = signIn({ dateFormat: 0, firstDayOfWeek: 8 });
  expect(result.current.weekStartDay).toBe(1);
  receive({ dateFormat: 1, firstDayOfWeek: 7 });
  expect(result.current).toMatchObject({ dateFormat: 1, weekStartDay: 7 });
  expect(user.updateUserSettings).not.toHaveBeenCalled();
});
