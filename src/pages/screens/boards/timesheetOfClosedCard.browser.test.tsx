import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { createTeamRecords } from '../../../../test/pages/createTeamRecords';
import { renderWithService } from '../../../../test/pages/renderWithService';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';

test('a duration can still be added to a card that another member archives while it is being typed', async () => {
  const records = createTeamRecords({
    board: { boardPermissions: ['edit_board', 'track_time'] },
    cards: [{ id: 'glaze' }],
  });
  const { desktop, routes, getRequests } = await renderWithService(records, 'Plan');
  routes[SERVICE_PATHS.timeTrackers] = () => ({ trackers: [], userInfo: {} });
  await button('glaze').click();
  await page.getByRole('dialog').getByRole('button', { name: 'More options' }).click();
  await page.getByText('Timesheet').click();
  await page.getByRole('textbox', { name: 'Hours' }).fill('2');
  desktop.receive({}, { card: ['glaze'] });
  await expect.element(page.getByText('The task glaze was archived, moved or deleted')).toBeVisible();

  await expect.element(page.getByText('Unsaved data will be discarded.')).not.toBeInTheDocument();
  await page.getByRole('textbox', { name: 'Hours' }).click();
  await userEvent.keyboard('{Enter}');
  await expect
    .poll(() => getRequests(SERVICE_PATHS.addTimeTracker))
    .toMatchObject([{ cardId: 'glaze', duration: 7200 }]);
});
