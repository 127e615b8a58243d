/*
 * Follows a deep link from a phone to the first blank board. The link arrives before the record of
 * its workspace, so the test covers the waiting as well as the order of the templates and the
 * request that creates the board.
 */
import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { renderWithService } from '../../../../test/pages/renderWithService';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';
import { SpaceRecord } from '../../../model/records/SpaceRecord';

/**
 * POPULAR comes first here, so SALES can only lead in the dialog because of the team's type.
 */
const TAGS = ['POPULAR', 'SALES'].map((id) => ({ id, localizedData: { en: { title: id } } }));
/**
 * Both templates have both tags, yet the dialog is to count 2 and not 4.
 */
const TEMPLATES = ['Leads', 'Orders'].map((title) => ({
  id: title,
  tags: ['POPULAR', 'SALES'],
  localizedData: { en: { title, templateDataKey: title } },
}));

test('a link from the phone creates the first board of a workspace as soon as that has arrived', async () => {
  const { desktop, routes, getRequests } = await renderWithService(
    {
      category: [{ id: 'home', name: 'Home', isDefault: true }],
      user: [{ id: 'ada', currentUserSpaces: ['kiln'] }],
    },
    'Home',
  );
  routes[SERVICE_PATHS.boardTemplates] = () => ({
    tags: TAGS,
    templates: TEMPLATES,
    team_type_to_tags: { SALES: ['SALES'] },
  });
  routes[SERVICE_PATHS.createBoard] = () => ({ id: 'new', name: 'My new board', spaceId: 'kiln' });
  const link = { action: 'mobileonboarding', spaceId: 'kiln', teamType: 'SALES' };
  act(() => desktop.broadcast(DesktopIpcAction.DEEP_LINK, new Map(Object.entries(link))));
  // The user already lists the workspace, but its record is not there yet, so nothing may open.
  expect(screen.queryByRole('dialog')).toBeNull();

  act(() => desktop.receive({ space: [SpaceRecord.create({ id: 'kiln', name: 'Kiln' })] }));
  const dialog = page.getByRole('dialog', { name: 'Ada, great to have you here!' });
  await expect.element(dialog.getByText('Here are 2 templates to help you get started:')).toBeVisible();
  // The tag of the team's type comes first.
  const titles = dialog.element().textContent ?? '';
  expect(titles.indexOf('SALES')).toBeLessThan(titles.indexOf('POPULAR'));
  await userEvent.click(button('Create a blank board'));
  await expect.element(dialog).not.toBeInTheDocument();
  // The array also fixes the number of requests at one. The name was never typed: it is the
  // default for a blank board.
  expect(getRequests(SERVICE_PATHS.createBoard)).toMatchObject([{ spaceId: 'kiln', name: 'My new board' }]);
});
