/*
 * Renders the open panel in a browser with the real styles and measures its top edge, first
 * without and then with the notification bar.
 */
import '../../kit/tokens.css';
import '../../kit/base.css';
import { render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { NotificationBarVisibilityContext } from '../../kit/toasts/NotificationBarContext';
import { CalendarSidePanel } from './CalendarSidePanel';

test('the panel leaves the buttons of the header free, also when the notification bar moves them down', async () => {
  // Only the context value differs between the two renders, so the second one updates the mounted
  // panel instead of creating another.
  const page = (hasNotificationBar: boolean) => (
    <I18nProvider {...englishLocaleData}>
      <NotificationBarVisibilityContext value={hasNotificationBar}>
        <CalendarSidePanel
          title="No due date"
          count={0}
          searchText=""
          onSearchTextChange={vi.fn()}
          isOpen
          onOpenChange={vi.fn()}
          isEmpty
        >
          {null}
        </CalendarSidePanel>
      </NotificationBarVisibilityContext>
    </I18nProvider>
  );
  const { rerender } = render(page(false));
  // An `aside` has the role `complementary`, which finds the panel without a class name.
  const getTop = () => screen.getByRole('complementary').getBoundingClientRect().top;
  expect(getTop()).toBe(60);
  rerender(page(true));
  // The new position may not apply at once, so the measurement is repeated until it is 96.
  await waitFor(() => expect(getTop()).toBe(60 + 36));
});
