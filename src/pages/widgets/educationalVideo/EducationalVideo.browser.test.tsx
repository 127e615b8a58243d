/*
 * Runs the whole path from the corner widget to the saved setting in a browser, once for each
 * film: open, close, then check what was sent and tracked. The label names both the thumbnail's
 * button and the dialog.
 */
import { render, screen, waitFor, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { AnalyticsProvider } from '../../analytics/AnalyticsProvider';
import { EducationalVideo } from './EducationalVideo';

test.each([
  ['isStickyMyDayVideoDismissed', 'Tap to learn about My day', 'video_my_day'],
  ['isStickyBoardVideoDismissed', 'Tap to learn about Boards', 'video_board'],
] as const)('closing the film of %s dismisses it for good', async (configKey, name, event) => {
  const { desktop, wrapper } = await createStoreWrapper({});
  const track = vi.fn();
  render(
    <AnalyticsProvider analytics={{ track, getUtms: () => new Map() }}>
      <EducationalVideo configKey={configKey} />
    </AnalyticsProvider>,
    { wrapper },
  );
  await userEvent.click(await screen.findByRole('button', { name }));
  const film = within(await screen.findByRole('dialog', { name }));
  await userEvent.click(film.getByRole('button', { name: 'Close' }));
  await waitFor(() =>
    expect(desktop.sent).toContainEqual(['updateUserDetails', { webConfig: { [configKey]: true } }]),
  );
  // Compares the complete list of calls, so an additional event or another order fails too. The
  // seconds watched depend on the run, while 15 is FILM_SECONDS.
  expect(track.mock.calls).toEqual([
    [`${event}_appeared`, undefined],
    [`${event}_dismissed`, { extra_double1: expect.any(Number), extra_double2: 15 }],
  ]);
});
