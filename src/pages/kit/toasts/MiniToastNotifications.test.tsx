/*
 * Drives the toast service from outside React with fake timers and checks which message is visible
 * after each step. `Screen` hands out the service of a freshly rendered provider, `toast` builds a
 * spec, and `after` applies a change, moves the clock and reads the message. Each call of `after`
 * continues from the time at which the last one stopped, so the durations within a test add up.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { READING_TIME } from './dismissOnceRead';
import { errorNotification } from './errorNotification';
import type { MiniToastNotificationSpec } from './MiniToastNotificationSpec';
import {
  type MiniToastNotificationsService,
  useMiniToastNotifications,
} from './MiniToastNotificationsContext';
import { MiniToastNotificationsProvider } from './MiniToastNotificationsProvider';

let toasts: MiniToastNotificationsService;

function Screen() {
  toasts = useMiniToastNotifications();
  return null;
}

beforeEach(() => {
  // Must come before the rendering, so that the timers started by the components are fake ones
  // too.
  vi.useFakeTimers();
  render(
    <I18nProvider {...englishLocaleData}>
      <MiniToastNotificationsProvider>
        <Screen />
      </MiniToastNotificationsProvider>
    </I18nProvider>,
  );
});

afterEach(() => {
  // Unmounting comes first, while the fake timers are still in place, so that the provider clears
  // its timers with the matching function.
  cleanup();
  vi.useRealTimers();
});

const toast = (
  message: string,
  spec: Partial<MiniToastNotificationSpec> = {},
): MiniToastNotificationSpec => ({
  theme: 'DEFAULT',
  message,
  actionsId: [],
  // The ID doubles as the label, so a test can find a button by its action ID.
  renderButton: (id) => id,
  onActionClick: () => {},
  ...spec,
});

/** Applies the change, advances the timers and returns the visible toast's message. */
async function after(change: () => void, milliseconds = 200): Promise<string | null> {
  // The change is rendered before the clock moves, so that timers started by its effects are
  // counted from here.
  act(change);
  await act(() => vi.advanceTimersByTimeAsync(milliseconds));
  return screen.queryByRole('article')?.querySelector('span')?.textContent ?? null;
}

test('toasts are shown one at a time, in their order', async () => {
  expect(await after(() => toasts.set(toast('Renamed', { id: 'first' })))).toBe('Renamed');
  // Even after a minute the second toast waits, because the first has neither `autoDismiss` nor a
  // reason to make room.
  expect(await after(() => toasts.set(toast('Saved')), 60_000)).toBe('Renamed');
  expect(await after(() => toasts.delete('first'))).toBe('Saved');
  expect(await after(() => toasts.deleteAll())).toBeNull();
});

test('an error steps aside for later toasts and returns until it is dismissed', async () => {
  expect(await after(() => toasts.set(errorNotification('Not saved')), 60_000)).toBe('Not saved');
  expect(await after(() => toasts.set(toast('Copied', { autoDismiss: true })))).toBe('Copied');
  // The queue is now Copied, Not sent, Not saved, since a new toast goes in front of those that
  // step aside. Copied expires within these 4000 ms, which makes Not sent the first.
  expect(await after(() => toasts.set(errorNotification('Not sent')), 4000)).toBe('Not sent');
  expect(await after(() => fireEvent.click(screen.getByText('Dismiss')))).toBe('Not saved');
  expect(await after(() => fireEvent.click(screen.getByText('Dismiss')))).toBeNull();
});

test('autoDismiss removes a toast 3 seconds after it was set, including time spent in the queue', async () => {
  const dismissing = { autoDismiss: true };
  expect(await after(() => toasts.set(toast('Copied', dismissing)), 2900)).toBe('Copied');
  // Set at 2900 ms and so due at 5900 ms. The first toast goes at 3000 ms, this one is visible at
  // 3200 ms, and at 6200 ms it is gone.
  act(() => toasts.set(toast('Copied again', dismissing)));
  expect(await after(() => {}, 300)).toBe('Copied again');
  expect(await after(() => {}, 3000)).toBeNull();
});

test('a toast that replaces another one gets its own 3 seconds', async () => {
  const count = (message: string) => () => toasts.set(toast(message, { id: 'count', autoDismiss: true }));
  await after(count('1 task'), 2900);
  // The timer of the first toast fires at 3000 ms but must not remove its replacement. That one
  // was set at 2900 ms, is still there at 5800 ms and is gone at 6100 ms.
  expect(await after(count('2 tasks'), 2900)).toBe('2 tasks');
  expect(await after(() => {}, 300)).toBeNull();
});

test('a toast with the same ID replaces the visible toast in place', async () => {
  const onEnter = vi.fn();
  await after(() => toasts.set(toast('1 task', { id: 'count', onEnter: () => onEnter('first') })));
  // The clock doesn't move here, so the new text has to appear without the old toast sliding out
  // first.
  act(() => toasts.set(toast('2 tasks', { id: 'count', onEnter: () => onEnter('second') })));
  expect(screen.getByRole('article').textContent).toBe('2 tasks');
  expect(onEnter.mock.calls).toEqual([['first']]);
});

test('pause hides the toast and resume shows it again', async () => {
  const onEnter = vi.fn();
  await after(() => toasts.set(toast('Undo?', { onEnter })));
  expect(await after(() => toasts.pause())).toBeNull();
  expect(await after(() => toasts.resume())).toBe('Undo?');
  // On resume the toast becomes active a second time, which must not count as being shown for the
  // first time again.
  expect(onEnter).toHaveBeenCalledOnce();
});

test('an action runs only once when its button is clicked twice', async () => {
  const onActionClick = vi.fn();
  await after(() => toasts.set(toast('Deleted', { actionsId: ['Undo'], onActionClick })));
  const undo = screen.getByText('Undo');
  // Both clicks happen within one `act`, so the button is still in the document for the second
  // one.
  act(() => {
    undo.click();
    undo.click();
  });
  expect(onActionClick.mock.calls).toEqual([['Undo']]);
});

test('a toast that yields makes room for the next one at once', async () => {
  await after(() => toasts.set({ ...errorNotification('Not saved'), yieldsToNext: true }));
  expect(await after(() => toasts.set(toast('Copied')))).toBe('Copied');
});

/**
 * The button "DISMISS" is needed because a toast that leaves by itself does so through that
 * action.
 */
const saved = toast('Saved', { actionsId: ['Open folder', 'DISMISS'], leaves: 'onceRead' });
const press = () => fireEvent.pointerDown(document.body);

// The columns are the title, the toast, whether the browser reports the user as active, what the
// user does, and the message left at the end. Inside the test, `act` is that user action and hides
// the imported function, which `after` still uses.
test.each([
  ['a message with a button leaves by itself', saved, true, () => {}, null],
  ['a message that appears while the user is away waits', saved, false, () => {}, 'Saved'],
  [
    'an error waits until the user does something else',
    errorNotification('Not saved'),
    true,
    () => {},
    'Not saved',
  ],
  ['an error leaves if the user has done something else', errorNotification('Not saved'), true, press, null],
])('%s', async (_, spec, isActive, act, expected) => {
  vi.stubGlobal('navigator', { userActivation: { isActive } });
  onTestFinished(() => void vi.unstubAllGlobals());
  expect(await after(() => toasts.set(spec))).toBe(spec.message);
  // With the 200 ms of the step before, the clock stands 100 ms short of the reading time, so
  // every toast must still be there, even if the user has already done something else.
  expect(await after(act, READING_TIME - 300)).toBe(spec.message);
  expect(await after(() => {}, 60_000)).toBe(expected);
});

test('an error that has been read leaves with the next action, as if the user had dismissed it', async () => {
  const onActionClick = vi.fn();
  vi.stubGlobal('navigator', { userActivation: { isActive: true } });
  onTestFinished(() => void vi.unstubAllGlobals());
  await after(() => toasts.set({ ...errorNotification('Not saved'), onActionClick }), 60_000);
  // Moving on with the Tab key doesn't count as doing something else, since that may be the way to
  // the toast's button.
  expect(await after(() => fireEvent.keyDown(document.body, { key: 'Tab' }))).toBe('Not saved');
  screen.getByText('Dismiss').focus();
  // While the focus is on the toast's button, a press elsewhere doesn't remove the toast, even
  // after a minute.
  expect(await after(press, 60_000)).toBe('Not saved');
  screen.getByText('Dismiss').blur();
  // No further press is needed: once the focus has gone, the earlier one is enough.
  expect(await after(() => {}, 2000)).toBeNull();
  expect(onActionClick.mock.calls).toEqual([['DISMISS']]);
});
