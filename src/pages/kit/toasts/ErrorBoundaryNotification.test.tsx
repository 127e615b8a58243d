/*
 * Puts a component that throws on every render inside the boundary and follows what the user gets:
 * the button next to it stays, an alert takes the place of the broken part, and a toast with the
 * same text is shown until its button is clicked.
 */
import { cleanup, fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { ErrorBoundaryNotification } from './ErrorBoundaryNotification';
import { MiniToastNotificationsProvider } from './MiniToastNotificationsProvider';

afterEach(cleanup);

function BrokenMenu(): never {
  throw new Error('The menu failed to render');
}

test('a part that fails to render is replaced, and a toast says so until it is dismissed', async () => {
  // React reports a caught render error on the console, so the spy keeps this expected one out of
  // the test output.
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  render(
    <I18nProvider {...englishLocaleData}>
      <MiniToastNotificationsProvider>
        <button type="button">Add the suggestion</button>
        <ErrorBoundaryNotification>
          <BrokenMenu />
        </ErrorBoundaryNotification>
      </MiniToastNotificationsProvider>
    </I18nProvider>,
  );
  log.mockRestore();
  screen.getByRole('button', { name: 'Add the suggestion' });
  expect(screen.getByRole('alert').textContent).toBe('An error occurred');
  const toast = await screen.findByRole('article');
  within(toast).getByText('An error occurred');
  fireEvent.click(within(toast).getByRole('button', { name: 'Dismiss' }));
  // The toast has a leaving phase before it is unmounted, so its absence has to be awaited.
  await waitFor(() => expect(screen.queryByRole('article')).toBeNull());
});
