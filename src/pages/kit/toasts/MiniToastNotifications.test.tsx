import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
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
  renderButton: (id) => id,
  onActionClick: () => {},
  ...spec,
});

/** Does it, and lets the toasts slide. */
async function after(change: () => void, milliseconds = 200): Promise<string | null> {
  act(change);
  await act(() => vi.advanceTimersByTimeAsync(milliseconds));
  return screen.queryByRole('article')?.querySelector('span')?.textContent ?? null;
}

test('toasts wait for each other, and an error for whoever reads it', async () => {
  expect(await after(() => toasts.set(errorNotification('Not saved')))).toBe('Not saved');
  expect(await after(() => toasts.set(toast('Saved')), 60_000)).toBe('Not saved');
  expect(await after(() => fireEvent.click(screen.getByText('Dismiss')))).toBe('Saved');
  expect(await after(() => toasts.deleteAll())).toBeNull();
});

test('a toast that dismisses itself goes after 3 seconds, shown or not', async () => {
  const dismissing = { autoDismiss: true };
  expect(await after(() => toasts.set(toast('Copied', dismissing)), 2900)).toBe('Copied');
  act(() => toasts.set(toast('Copied again', dismissing)));
  expect(await after(() => {}, 300)).toBe('Copied again');
  expect(await after(() => {}, 3000)).toBeNull();
});

test('the same id changes the shown toast in its place', async () => {
  const onEnter = vi.fn();
  await after(() => toasts.set(toast('1 task', { id: 'count', onEnter: () => onEnter('first') })));
  act(() => toasts.set(toast('2 tasks', { id: 'count', onEnter: () => onEnter('second') })));
  expect(screen.getByRole('article').textContent).toBe('2 tasks');
  expect(onEnter.mock.calls).toEqual([['first']]);
});

test('a pause hides the toast and keeps it', async () => {
  const onEnter = vi.fn();
  await after(() => toasts.set(toast('Undo?', { onEnter })));
  expect(await after(() => toasts.pause())).toBeNull();
  expect(await after(() => toasts.resume())).toBe('Undo?');
  expect(onEnter).toHaveBeenCalledOnce();
});

test('an action runs once and only after its toast has gone', async () => {
  const onActionClick = vi.fn();
  await after(() => toasts.set(toast('Deleted', { actionsId: ['Undo'], onActionClick })));
  const undo = screen.getByText('Undo');
  act(() => {
    undo.click();
    undo.click();
  });
  expect(onActionClick.mock.calls).toEqual([['Undo']]);
});
