/*
 * Runs the first steps after signing up in a real browser, with a simulated service and desktop
 * process. The tests push records with `desktop.receive` to start, finish or reset these steps,
 * and then look at the page, the requests and the stored tasks. They cover a refused first board,
 * steps that are finished on another device, and a session that ends while something is being
 * typed.
 */
import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { refuse, renderWithService } from '../../../../test/pages/renderWithService';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';
import { SpaceRecord } from '../../../model/records/SpaceRecord';
import { UserDetailsSyncRecord } from '../../../model/records/UserDetailsSyncRecord';

const TEMPLATES = ['Leads', 'Orders'].map((title) => ({
  id: title,
  tags: ['POPULAR'],
  localizedData: { en: { title, templateDataKey: title } },
}));

test('a team whose first board is refused can try another template, or go on without a board', async () => {
  const { desktop, routes, getRequests } = await renderWithService(
    {
      category: [{ id: 'home', name: 'Home', isDefault: true }],
      user: [{ id: 'ada', currentUserSpaces: ['kiln'] }],
    },
    'Home',
  );
  routes[SERVICE_PATHS.boardTemplates] = () => ({
    tags: [{ id: 'POPULAR', localizedData: { en: { title: 'Popular' } } }],
    templates: TEMPLATES,
    team_type_to_tags: {},
  });
  // Refuses every attempt to create a board, so the team stays at the templates until it skips
  // them.
  routes[SERVICE_PATHS.createBoardFromTemplate] = refuse;
  // The workspace and the pending flag arrive in one message, so the team's steps start with both
  // in place.
  act(() =>
    desktop.receive({
      space: [SpaceRecord.create({ id: 'kiln', name: 'Kiln', metadata: { onboarding: 'ada' } })],
      user: [
        UserDetailsSyncRecord.create({ id: 'ada', currentUserSpaces: ['kiln'], onBoardingPending: true }),
      ],
    }),
  );
  // The steps without a field can be confirmed with the keyboard alone.
  await expect.element(button('Continue')).toHaveFocus();
  await expect
    .poll(async () => {
      // Polling presses Enter again until a step with a "Skip" button appears, so the test doesn't
      // depend on how many steps come before it.
      await userEvent.keyboard('{Enter}');
      return screen.queryByRole('button', { name: 'Skip' });
    })
    .not.toBeNull();
  await userEvent.click(button('Skip'));

  const leads = page.getByRole('article', { name: 'Leads' });
  await expect.element(leads).toBeVisible();
  // Going on without a board is offered only after an attempt has failed. The templates are
  // already visible here, so the button of the previous step can't be meant.
  expect(screen.queryByRole('button', { name: 'Skip' })).toBeNull();
  // The count is the total so far, since `getRequests` keeps the earlier requests.
  const choose = async (name: string, count: number) => {
    const article = page.getByRole('article', { name });
    await userEvent.hover(article);
    await userEvent.click(article.getByRole('button').first());
    await expect.poll(() => getRequests(SERVICE_PATHS.createBoardFromTemplate)).toHaveLength(count);
    // The request is recorded before its refusal has been handled. Waiting for the button keeps
    // the next choice from coming too early.
    await expect.element(button('Skip')).toBeEnabled();
  };
  await choose('Leads', 1);
  await choose('Leads', 2);
  await choose('Orders', 3);
  const ids = getRequests(SERVICE_PATHS.createBoardFromTemplate).map(
    (body) => (body as { boardId: string }).boardId,
  );
  // A second try with the same template asks for the same board, while another template gets a new
  // id. Here the first two requests share one id and the third differs.
  expect(ids[1]).toBe(ids[0]);
  expect(ids[2]).not.toBe(ids[0]);

  await userEvent.click(button('Skip'));
  await expect.element(page.getByRole('heading', { level: 1, name: 'Home' })).toBeVisible();
  await expect.element(leads).not.toBeInTheDocument();
});

// The task is typed but never confirmed, and the link arrives in the middle of it. Finishing the
// steps has to save the one and release the other.
test('the first tasks are kept when another device finishes the first steps, and links wait until then', async () => {
  const { desktop, read } = await renderWithService(
    {
      category: [
        { id: 'home', name: 'Home', isDefault: true },
        { id: 'garden', name: 'Garden' },
      ],
      user: [{ id: 'ada' }],
    },
    'Home',
  );
  // Stands for a change from any device, as the flag comes in with the user's record.
  const setPending = (onBoardingPending: boolean) =>
    act(() => desktop.receive({ user: [UserDetailsSyncRecord.create({ id: 'ada', onBoardingPending })] }));
  setPending(true);
  await userEvent.click(button('Just me'));
  await userEvent.click(page.getByRole('textbox').first());
  await userEvent.keyboard('Water the plants');
  act(() =>
    desktop.broadcast(
      DesktopIpcAction.DEEP_LINK,
      new Map([
        ['action', 'openlist'],
        ['listid', 'garden'],
      ]),
    ),
  );
  // With `hidden`, the query also finds a heading that is kept from assistive technology, so the
  // list can't have opened unnoticed behind the first steps.
  expect(screen.queryByRole('heading', { level: 1, name: 'Garden', hidden: true })).toBeNull();

  setPending(false);
  await expect.element(page.getByRole('heading', { level: 1, name: 'Garden' })).toBeVisible();
  // Comparing the whole list shows that the text was saved, and saved just once.
  expect([...read().task.values()].map(({ title }) => title)).toEqual(['Water the plants']);
});

test('a first task that is being typed is kept when the session ends, and not given to the next account', async () => {
  const { desktop, read } = await renderWithService(
    { category: [{ id: 'home', name: 'Home', isDefault: true }], user: [{ id: 'ada' }] },
    'Home',
  );
  // Reads the store anew on every call, so the same helper serves before and after it is emptied.
  const listTitles = () => [...read().task.values()].map(({ title }) => title);
  const receiveUser = (values: Partial<UserDetailsSyncRecord>) =>
    act(() => desktop.receive({ user: [UserDetailsSyncRecord.create({ id: 'ada', ...values })] }));
  receiveUser({ onBoardingPending: true });
  await userEvent.click(button('Just me'));
  await userEvent.click(page.getByRole('textbox').first());
  await userEvent.keyboard('Water the plants');
  // A session ends in two steps: the pages save what is being typed, and then the store is emptied.
  act(() => dispatchEvent(new Event('pagehide')));
  // Nothing but the event has happened since the typing, so it alone must have saved the task.
  expect(listTitles()).toEqual(['Water the plants']);

  // Typed after the save, so this text exists only in the field when the store is emptied.
  await userEvent.keyboard('Feed the cat');
  desktop.confirmWrites();
  act(() => desktop.receive({}, {}, true));
  // The field has to be gone before the store is checked, because a late save could come from its
  // removal.
  await expect.poll(() => document.querySelector('.Onboarding')).toBeNull();
  // Neither the saved task nor the text left in the field may turn up in the emptied store, which
  // the next account would use.
  expect(listTitles()).toEqual([]);
});
