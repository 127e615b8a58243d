/*
 * Opens the timesheet with one two-hour entry, starts to change its duration and closes the dialog
 * without saving. The close button must lead to a question first, and only its confirmation may
 * reach `onClose`.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderWithBoard } from '../../../../test/pages/renderCardPane';
import { EditTimesheetModal } from './EditTimesheetModal';

const HOUR = 3_600_000;

test('closing the timesheet asks before it drops a duration that was typed but not saved', async () => {
  const onClose = vi.fn();
  const trackers = [{ id: 'entry', publicUserId: 'ada', cardId: 'card', startTime: 0, stopTime: 2 * HOUR }];
  await renderWithBoard(
    <EditTimesheetModal
      isVisible
      cardId="card"
      initialDataPromise={Promise.resolve({ trackers, userInfo: {} })}
      onClose={onClose}
    />,
    { permissions: ['edit_board', 'track_time', 'manage_time_trackers'] },
  );
  // The entries come from a promise, so the row isn't there right after rendering.
  await expect.poll(() => document.querySelector('.TimeEntryRow__duration')).not.toBeNull();
  await userEvent.click(document.querySelector('.TimeEntryRow__duration') as HTMLElement);
  // No Enter follows, which leaves the typed duration unsaved.
  await userEvent.keyboard('3');
  await userEvent.click(screen.getByRole('button', { name: 'Close' }));
  await screen.findByText('Unsaved data will be discarded.');
  // Once the question is visible, the close request has been handled, so a call would have
  // happened by now.
  expect(onClose).not.toHaveBeenCalled();
  await userEvent.click(screen.getByRole('button', { name: 'Yes' }));
  expect(onClose).toHaveBeenCalledOnce();
});
