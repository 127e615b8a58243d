/*
 * Checks when the details of an avatar appear, using the member's e-mail address as the sign that
 * they are open. Fake timers replace the waiting, and `act` lets React apply the updates that the
 * timers trigger.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import { TeamMemberAvatars } from './TeamMemberAvatars';

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
// Unmounts before the real timers return, so that a timeout cleared on unmount is still cleared by
// the fake `clearTimeout`.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const CLEO = {
  publicUserId: 'cleo',
  name: 'Cleo',
  email: 'cleo@example.com',
  permissionLevel: BoardPermissionLevel.MEMBER,
};
const createAvatars = (members: (typeof CLEO)[]) => (
  <I18nProvider {...englishLocaleData}>
    <TeamMemberAvatars members={members} onAvatarClick={() => {}} />
  </I18nProvider>
);

test('the details open for a pointer that rests on an avatar, but not for one that only crosses it, however slowly', () => {
  render(createAvatars([CLEO]));
  const avatar = screen.getByRole('button');
  const enter = () => {
    fireEvent.mouseEnter(avatar);
    fireEvent.mouseMove(avatar, { movementX: 5 });
  };
  enter();
  // The pointer spends 400 ms on the avatar but never pauses for more than 100 ms between two
  // moves.
  for (const _ of [1, 2, 3, 4]) {
    act(() => vi.advanceTimersByTime(100));
    fireEvent.mouseMove(avatar, { movementX: 5 });
  }
  fireEvent.mouseLeave(avatar);
  // Long enough for a timer left over from the crossing to fire and open the details.
  act(() => vi.advanceTimersByTime(1000));
  expect(screen.queryByText('cleo@example.com')).toBeNull();
  enter();
  act(() => vi.advanceTimersByTime(1000));
  expect(screen.queryByText('cleo@example.com')).not.toBeNull();
});

test('the details of a member who is removed stay closed when they are added again', () => {
  const { rerender } = render(createAvatars([CLEO]));
  fireEvent.mouseEnter(screen.getByRole('button'));
  fireEvent.mouseMove(screen.getByRole('button'), { movementX: 5 });
  act(() => vi.advanceTimersByTime(1000));
  expect(screen.queryByText('cleo@example.com')).not.toBeNull();
  // The avatar disappears under the pointer here, without a `mouseLeave` event that could close
  // the details.
  rerender(createAvatars([]));
  rerender(createAvatars([CLEO]));
  expect(screen.queryByText('cleo@example.com')).toBeNull();
});
