/*
 * Runs the selection toolbar in a real browser and checks both the page and the stored records.
 * Each test begins with selectTwo, which renders the board "Plan" and leaves two cards selected;
 * its options replace the default records. Changes by other members arrive through
 * desktop.receive, and answers to requests are set through routes.
 */
import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../../test/pages/button';
import { createRecurrence } from '../../../../../test/pages/createRecurrence';
import { createTeamRecords } from '../../../../../test/pages/createTeamRecords';
import { refuse, renderWithService } from '../../../../../test/pages/renderWithService';
import { SERVICE_PATHS } from '../../../../model/config/servicePaths';
import { BoardPermissionLevel } from '../../../../model/enums/BoardPermissionLevel';
import { sortMyDayEntries } from '../../../data/myDay/StatusPositioning';

const toolbar = page.getByRole('region', { name: 'Multi-select' });
/**
 * The exact match keeps a button out whose longer label merely contains the name.
 */
const action = (name: string) => toolbar.getByRole('button', { name, exact: true });
/**
 * Throw and Trim share the tag red, while green and bob belong to Throw alone. Glaze is not
 * selected by selectTwo and so shows that the actions leave other cards as they are.
 */
const cards = [
  { id: 'Throw', tags: ['red', 'green'], owners: ['bob'] },
  { id: 'Trim', tags: ['red'] },
  { id: 'Glaze' },
];

/** Selects "Trim" and then "Throw". */
async function selectTwo(options: Parameters<typeof createTeamRecords>[0] = {}) {
  const rendered = await renderWithService(createTeamRecords({ cards, ...options }), 'Plan');
  // The click with Shift turns the selection mode on. After that, a plain click adds a card to the
  // selection.
  await button('Trim').click({ modifiers: ['Shift'] });
  await button('Throw').click();
  await expect.element(toolbar).toHaveTextContent('2 Tasks selected');
  return rendered;
}

test('adding a tag and an assignee keeps those that only one card has; Escape closes one thing at a time', async () => {
  const { read } = await selectTwo();
  const dialog = page.getByRole('dialog');
  await action('Add or remove tags').click();
  await dialog.getByText('blue').click();
  await button('Save').click();
  await action('Assign').click();
  await dialog.getByText('ada@example.com').click();
  await button('Save').click();
  await expect.element(dialog).not.toBeInTheDocument();
  // Both selected cards gain blue and ada, while green and bob stay on Throw alone. The shared
  // tags come before the partial one, hence green at the end.
  expect([...read().card.values()]).toMatchObject([
    { tags: ['red', 'blue', 'green'], owners: ['ada', 'bob'] },
    { tags: ['red', 'blue'], owners: ['ada'] },
    { tags: [], owners: [] },
  ]);

  await action('Move to another section').click();
  // The first Escape may close only the menu. The second one finds no open popover and ends the
  // selection mode.
  await userEvent.keyboard('{Escape}');
  await expect.element(action('Move to another section')).toHaveAttribute('aria-expanded', 'false');
  await expect.element(toolbar).toHaveTextContent('2 Tasks selected');
  await userEvent.keyboard('{Escape}');
  await expect.element(toolbar).not.toBeInTheDocument();
});

test('a selected card that another member deletes is no longer counted', async () => {
  const { desktop } = await selectTwo();
  act(() => desktop.receive({}, { card: ['Trim'] }));
  await expect.element(toolbar).toHaveTextContent('1 Task selected');
});

test('clearing the dates of several cards asks before one of them stops repeating', async () => {
  const recurrence = createRecurrence();
  const { read } = await selectTwo({
    cards: [{ id: 'Trim', dueDate: '2027-03-08', recurrence }, { id: 'Throw' }],
  });
  // The order of the answers matters: Cancel has to leave the date and the recurrence in place, or
  // the second round would have no repeating card to ask about.
  for (const [answer, expected] of [
    ['Cancel', { dueDate: '2027-03-08', recurrence }],
    ['OK', { dueDate: null, recurrence: null }],
  ] as const) {
    await action('Set due date').click();
    await button('Clear all').click();
    await button(answer).click();
    await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
    expect(read().card.get('Trim')).toMatchObject(expected);
  }
});

test('cards move only to boards that can take them, and the toast links to that board', async () => {
  const { routes, getRequests, dismissToasts } = await selectTwo();
  const moveToShelf = async () => {
    await action('Move to another section').click();
    await button('Shop').click();
    // The sub-menus are already listed when this is checked, because "Shop" has just been clicked.
    expect(['Empty', 'News'].filter((name) => button(name).query())).toEqual([]);
    await button('Shelf').click();
  };
  // The refused move must leave the cards selected, since the second attempt uses them again
  // without a new selection.
  routes[SERVICE_PATHS.moveCards] = refuse;
  await moveToShelf();
  await expect.element(page.getByText('An error occurred')).toBeVisible();
  dismissToasts();

  routes[SERVICE_PATHS.moveCards] = () => [{ id: 'moved', name: 'Moved', sectionId: 'shelf' }];
  await moveToShelf();
  await page.getByText('Task was moved to').getByRole('button', { name: 'Shop' }).click();
  await expect.element(button('Moved')).toBeVisible();
  await expect.element(toolbar).not.toBeInTheDocument();
  // Index 1 is the second request, as the refused one is recorded too. The ids are not in the
  // order of selection, in which Trim came first.
  expect(getRequests(SERVICE_PATHS.moveCards)[1]).toEqual({
    cardIds: ['Throw', 'Trim'],
    targetSectionId: 'shelf',
  });
});

test('a viewer can only add the cards to My Day and remove them again', async () => {
  const { read } = await selectTwo({ level: BoardPermissionLevel.VIEWER });
  // Without the right to edit, the toolbar disables its other actions, but My Day only needs a
  // selected card.
  const enabled = [...toolbar.element().querySelectorAll('button:enabled')];
  expect(enabled.map(({ ariaLabel }) => ariaLabel)).toEqual(['Add to my day', 'Dismiss']);
  await action('Add to my day').click();
  await expect.element(action('Remove from my day')).toBeVisible();
  const entries = sortMyDayEntries(read().myDayEntry.values());
  expect(entries.map((entry) => entry.referencedObjectId)).toEqual(['Trim', 'Throw']);
});

test('a member who may not archive is told so instead of being asked', async () => {
  await selectTwo({
    level: BoardPermissionLevel.MEMBER,
    board: { customPermissions: { archive_card: { MEMBER: false } } },
  });
  await action('Archive').click();
  await expect.element(page.getByText('Only admins can archive tasks')).toBeVisible();
  // The toast has been seen by now, so the click has been handled and a confirmation would have
  // been opened.
  expect(page.getByRole('dialog').query()).toBeNull();
});
