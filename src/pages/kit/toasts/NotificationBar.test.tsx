/*
 * Renders outlets under one provider and checks whose content reaches the bar, what the visibility
 * hook reports and which handlers a click calls. `page` builds the whole tree from the props of
 * the outlets, so a test can change an outlet by rendering it again with other props.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { useNotificationBarVisibility } from './NotificationBarContext';
import { NotificationBarOutlet, type NotificationBarOutletProps } from './NotificationBarOutlet';
import { NotificationBarProvider } from './NotificationBarProvider';

afterEach(cleanup);

function Layout() {
  // An `output` element has the role `status`, by which the test finds this text.
  return <output>{useNotificationBarVisibility() ? 'with bar' : 'without bar'}</output>;
}

const page = (...outlets: NotificationBarOutletProps[]) => (
  <I18nProvider {...englishLocaleData}>
    <NotificationBarProvider>
      {outlets.map((outlet, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the outlets are never reordered
        <NotificationBarOutlet key={index} {...outlet} />
      ))}
      <Layout />
    </NotificationBarProvider>
  </I18nProvider>
);

/**
 * Null means that there is no bar at all, as opposed to an empty one.
 */
const bar = () => document.querySelector('.NotificationBarProvider')?.textContent ?? null;
const update = { children: 'Update', isVisible: true };
const blocked = { children: 'Blocked', isVisible: true };

// High priority wins over an earlier outlet in the second row, but not in the third, where that
// outlet is invisible. In the last row one outlet is visible but has no content and the other has
// content but is invisible, so there is no bar.
test.each<[string | null, NotificationBarOutletProps[]]>([
  ['Update', [update, blocked]],
  ['Blocked', [update, { ...blocked, priority: 'high' }]],
  ['Update', [update, { ...blocked, priority: 'high', isVisible: false }]],
  [null, [{ isVisible: true }, { ...update, isVisible: false }]],
])('shows the first visible outlet, preferring high priority: %s', (expected, outlets) => {
  render(page(...outlets));
  expect(bar()).toBe(expected);
  expect(screen.getByRole('status').textContent).toBe(expected ? 'with bar' : 'without bar');
});

test('an outlet whose content changes moves to the end of the queue', () => {
  const { rerender } = render(page(update, blocked));
  // Both outlets are visible and have the same priority, so only their order counts. The new
  // content puts the first one behind Blocked.
  rerender(page({ ...update, children: 'Update 2' }, blocked));
  expect(bar()).toBe('Blocked');
});

test('the dismiss button calls onClose but not onClick', () => {
  const onClick = vi.fn();
  const onClose = vi.fn();
  render(page({ ...update, onClick, onClose }));
  act(() => screen.getByRole('button', { name: 'Dismiss' }).click());
  // The counts are those of `onClick` and `onClose`, in this order: dismissing must not also count
  // as a click on the bar.
  expect([onClick, onClose].map((handler) => handler.mock.calls.length)).toEqual([0, 1]);
});
