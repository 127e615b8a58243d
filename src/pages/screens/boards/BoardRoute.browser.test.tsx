import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import axe from 'axe-core';
import { describe, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { waitForAnimations } from '../../../../test/pages/renderApplication';
import { describeBoard, getSection, renderKanbanBoard } from '../../../../test/pages/renderKanbanBoard';
import { BoardStatus } from '../../../model/enums/BoardStatus';
import { CardStatus } from '../../../model/enums/CardStatus';
import { SectionStatus } from '../../../model/enums/SectionStatus';
import { ShowCardCheckboxMode } from '../../../model/enums/ShowCardCheckboxMode';

const COLUMNS = { Todo: 'cab', Done: 'd' };
const UNTIDY_TAGS = ['red', 'blue'].map((id) => ({ id, name: id, boardId: 'plan', position: '8000' }));

const getButton = (name: string | RegExp) => screen.getByRole('button', { name });
const click = async (name: string | RegExp) => userEvent.click(await screen.findByRole('button', { name }));
const expectBoard = (expected: string) => expect.poll(describeBoard).toBe(expected);

async function chooseInSectionMenu(section: string, ...names: (string | RegExp)[]): Promise<void> {
  const header = getSection(section).querySelector('header') as HTMLElement;
  await userEvent.click(within(header).getByRole('button', { name: 'More options' }));
  for (const name of names) await click(name);
}

async function openSectionsList() {
  const toolbar = document.querySelector('.TasksToolBar') as HTMLElement;
  await userEvent.click(within(toolbar).getByRole('button', { name: 'More options' }));
  await click('Sections');
  const dialog = await screen.findByRole('dialog');
  await waitForAnimations();
  return within(dialog);
}

async function expectNoViolations(element: Element): Promise<void> {
  await waitForAnimations();
  const { violations } = await axe.run(element);
  expect(violations.map(({ id, nodes }) => [id, nodes[0]?.html])).toEqual([]);
}

describe('the board page', () => {
  test.each([
    ['space', 'studio', { currentUserBoards: {} }],
    ['board', 'plan', { status: BoardStatus.ARCHIVED }],
  ] as const)('is left, with its open card, when the %s %s changes to %j', async (kind, id, changes) => {
    const { receive, openLink } = await renderKanbanBoard(COLUMNS);
    openLink({ action: 'opencard', cardid: 'a' });
    await screen.findByRole('dialog');
    receive(kind, id, changes);
    await screen.findByRole('heading', { level: 1, name: 'All my tasks' });
    expect(screen.queryByRole('dialog')).toBeNull();
  });

  test('says so if another member makes the user a viewer', async () => {
    const { receive } = await renderKanbanBoard(COLUMNS);
    receive('board', 'plan', { boardPermissions: [] });
    await screen.findByText(/^You can no longer edit /);
  });

  test('shows the tour only to the member who created the workspace, until Escape', async () => {
    const { receive, desktop } = await renderKanbanBoard(COLUMNS);
    const setCreator = (id: string) =>
      receive('space', 'studio', { metadata: { onboarding: id, gpt_flow: 'ai' } });
    setCreator('ada');
    const gotIt = await screen.findByRole('button', { name: 'Got it' });
    setCreator('bo');
    await expect.poll(() => gotIt.isConnected).toBe(false);

    setCreator('ada');
    await waitFor(() => expect(document.activeElement).toBe(getButton('Got it')));
    await userEvent.click(document.querySelector('.AppSidebar') as HTMLElement, { force: true });
    expect(document.activeElement).toBe(getButton('Got it'));
    await userEvent.keyboard('{Escape}');
    expect(screen.queryByRole('button', { name: 'Got it' })).toBeNull();
    expect(desktop.userDetails?.webConfig?.isOnboardingTourDismissed).toBe(true);
  });

  test('the tour opens a closed sidebar while it explains the rows there', async () => {
    const { receive } = await renderKanbanBoard(COLUMNS);
    await click('collapse sidebar');
    const isOpen = () => screen.queryByRole('navigation', { name: 'Lists' }) !== null;
    await expect.poll(isOpen).toBe(false);
    receive('space', 'studio', { metadata: { onboarding: 'ada' } });
    await waitFor(() => expect(document.activeElement).toBe(getButton('Got it')));
    await expect.poll(isOpen).toBe(true);
    await userEvent.keyboard('{Escape}');
    await expect.poll(isOpen).toBe(false);
  });

  test('a double click on "Automations" opens them, although they are still loading', async () => {
    await renderKanbanBoard(COLUMNS, { board: { boardPermissions: ['view_automations'] } });
    await userEvent.dblClick(getButton('Automations'));
    // Its modules are compiled on first use.
    await screen.findByRole('dialog', { name: /Automations/ });
  });

  test('reports a link to a card that is not there, and stays', async () => {
    const { openLink } = await renderKanbanBoard(COLUMNS);
    openLink({ action: 'opencard', cardid: 'gone' });
    await screen.findByText('Task not found.');
    expect(describeBoard()).toBe('Todo:cab Done:d');
  });

  test('shows toasts above the quick-add bar of a column that fills the view', async () => {
    const { openLink } = await renderKanbanBoard({ Todo: 'abcdefghijklmnopqrstuvwxyz' });
    openLink({ action: 'opencard', cardid: 'a' });
    await screen.findByRole('dialog');
    await userEvent.keyboard('{Escape}');
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
    openLink({ action: 'opencard', cardid: 'gone' });
    const toast = (await screen.findByText('Task not found.')).closest('article') as HTMLElement;
    await waitForAnimations();
    const bar = within(getSection('Todo')).getByRole('button', { name: 'Add Task' });
    expect(toast.getBoundingClientRect().bottom).toBeLessThanOrEqual(bar.getBoundingClientRect().top);
  });

  test('opens a linked card that only arrives with the next sync', async () => {
    const { openLink, receive } = await renderKanbanBoard(COLUMNS);
    openLink({ action: 'opencardactivity', cardid: 'new' });
    receive('card', 'new', { name: 'New', sectionId: 'Done', position: '9000' });
    await screen.findByRole('dialog');
    expect(screen.queryByText('Task not found.')).toBeNull();
  });

  test('offers a viewer nothing that changes the board', async () => {
    const { getWrites } = await renderKanbanBoard(COLUMNS, {
      board: { boardPermissions: [] },
      cards: { d: { isChecked: true } },
      tag: UNTIDY_TAGS,
    });
    const main = within(screen.getByRole('main'));
    expect(main.queryAllByRole('textbox')).toEqual([]);
    expect(main.queryAllByRole('button', { name: /Add|Invite|emoji|Clear completed/ })).toEqual([]);
    getButton('a').focus();
    await userEvent.keyboard('{Alt>}{ArrowRight}{/Alt}');
    expect(getWrites()).toEqual([]);
    await expectNoViolations(screen.getByRole('main'));
  });

  test('opens in the view that a viewer chooses, for this user only', async () => {
    const { getWrites } = await renderKanbanBoard(COLUMNS, { board: { boardPermissions: [] } });
    await click(/^View: /);
    await click('Calendar');
    await screen.findByRole('button', { name: 'View: Calendar' });
    expect(getWrites()).toEqual([]);
  });

  test('gives tags with equal positions their own when an editor opens it', async () => {
    const { getRecord } = await renderKanbanBoard(COLUMNS, { tag: UNTIDY_TAGS });
    expect(getRecord('tag', 'red')?.position).not.toBe(getRecord('tag', 'blue')?.position);
    await expectNoViolations(screen.getByRole('main'));
  });

  test('selects cards with Shift, and opens a card only outside the selection mode', async () => {
    await renderKanbanBoard(COLUMNS);
    fireEvent.click(getButton('a'), { shiftKey: true });
    fireEvent.click(getButton('b'));
    fireEvent.click(getButton('b'));
    await screen.findByText(/selected$/);
    expect(screen.queryByRole('dialog')).toBeNull();
    fireEvent.click(getButton('a'), { shiftKey: true });
    fireEvent.click(getButton('b'));
    await within(await screen.findByRole('dialog')).findByDisplayValue('b');
  });

  test('selects a card also with its circle, instead of completing it', async () => {
    const { getWrites, receive } = await renderKanbanBoard(COLUMNS);
    receive('space', 'studio', { showCheckboxForCards: ShowCardCheckboxMode.Everywhere });
    const tile = getButton('b').closest<HTMLElement>('.Card') as HTMLElement;
    const circle = await within(tile).findByRole('checkbox');
    fireEvent.click(getButton('a'), { shiftKey: true });
    fireEvent.click(circle);
    await waitFor(() => expect(screen.getByText(/selected$/).textContent).toMatch(/^2/));
    expect(getWrites()).toEqual([]);
  });

  test('deselects the cards that a filter hides', async () => {
    await renderKanbanBoard(COLUMNS, { cards: { a: { owners: ['bo'] } } });
    fireEvent.click(getButton('a'), { shiftKey: true });
    fireEvent.click(getButton('d'));
    await waitFor(() => expect(screen.getByText(/selected$/).textContent).toMatch(/^2/));
    await click('Bo');
    await expectBoard('Todo:a Done:');
    await waitFor(() => expect(screen.getByText(/selected$/).textContent).toMatch(/^1/));
  });

  test('filters by the avatar that is clicked, and keeps the filter while a card is open', async () => {
    await renderKanbanBoard(COLUMNS, { cards: { a: { owners: ['bo'] }, d: { owners: ['ada'] } } });
    await userEvent.click(
      within(screen.getByRole('group', { name: 'Members' })).getByRole('button', { name: 'Bo' }),
    );
    await expectBoard('Todo:a Done:');
    // The avatar's hover card covers the tile.
    fireEvent.click(getButton('a'));
    await screen.findByRole('dialog');
    await userEvent.keyboard('{Escape}');
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
    expect(describeBoard()).toBe('Todo:a Done:');
    await click('Reset filters');
    await expectBoard('Todo:cab Done:d');
  });

  test('says so when the filter hides a card that was just added', async () => {
    await renderKanbanBoard(COLUMNS, { cards: { a: { owners: ['bo'] } } });
    await click('Bo');
    await userEvent.click(within(getSection('Done')).getByRole('button', { name: 'Add Task' }));
    await userEvent.keyboard('x{Enter}');
    await screen.findByText('Task was added, reset filters to see it.');
    await click('Reset filters');
    await expectBoard('Todo:cab Done:dx');
    await waitFor(() => expect(screen.queryByText('Task was added, reset filters to see it.')).toBeNull());
  });

  test('clears the completed cards, except those of an archived section', async () => {
    const checked = { isChecked: true };
    const { receive, getRecord } = await renderKanbanBoard(COLUMNS, {
      cards: { a: checked, b: checked, d: checked },
    });
    receive('section', 'Done', { status: SectionStatus.ARCHIVED });
    await click('Clear completed');
    await screen.findByText('Are you sure you want to archive the 2 completed tasks?');
    await click('Archive');
    await expectBoard('Todo:c');
    expect(getRecord('card', 'd')?.status).toBe(CardStatus.ACTIVE);
    expect(screen.queryByRole('button', { name: 'Clear completed' })).toBeNull();
    await screen.findByText('2 completed tasks cleared');
  });
});

describe('sections', () => {
  test('an empty board asks for them, one after the other', async () => {
    await renderKanbanBoard({});
    await userEvent.keyboard('  {Enter}{Backspace}{Backspace}ideas {Enter}later{Enter}');
    expect(describeBoard()).toBe('Ideas: Later:');
    await userEvent.keyboard('{Escape}');
    await waitFor(() => expect(document.activeElement).toBe(getButton('Add section')));
  });

  test("a name that is being typed survives another member's change, and a blank one is not stored", async () => {
    const { receive, getRecord } = await renderKanbanBoard(COLUMNS);
    const field = within(getSection('Todo')).getByRole<HTMLInputElement>('textbox');
    await userEvent.clear(field);
    receive('section', 'Todo', { name: 'Backlog' });
    expect(field.value).toBe('');
    await userEvent.keyboard('{Enter}');
    expect(field.value).toBe('Backlog');
    await userEvent.fill(field, 'next up ');
    await userEvent.keyboard('{Enter}');
    expect(getRecord('section', 'Todo')?.name).toBe('Next up');
  });

  test.each([
    [[/^Sort all/, 'Alphabetical'], 'Todo:abc Done:d'],
    [[/^Move all/, 'Done', 'Yes'], 'Todo: Done:cabd'],
    [[/^Archive all/, 'Yes'], 'Todo: Done:d'],
    [['Archive this section', 'Yes'], 'Done:d'],
  ])('choosing %s in the menu gives %s', async (names, expected) => {
    await renderKanbanBoard(COLUMNS);
    await chooseInSectionMenu('Todo', ...names);
    await expectBoard(expected);
  });

  test('the question about all tasks counts also those that the filter hides', async () => {
    await renderKanbanBoard(COLUMNS, { cards: { a: { owners: ['bo'] } } });
    await click('Bo');
    await expectBoard('Todo:a Done:');
    await chooseInSectionMenu('Todo', /^Archive all/);
    await screen.findByText(/3 Tasks Total/);
  });

  test('cards are not moved to a section that was archived during the confirmation', async () => {
    const { getWrites, receive } = await renderKanbanBoard(COLUMNS);
    await chooseInSectionMenu('Todo', /^Move all/, 'Done');
    receive('section', 'Done', { status: SectionStatus.ARCHIVED });
    await click('Yes');
    await screen.findByText(/Please try again/);
    expect(getWrites()).toEqual([]);
  });

  test('a confirmed action is carried out even if the board is left at once', async () => {
    const { getRecord, openLink } = await renderKanbanBoard(COLUMNS);
    await chooseInSectionMenu('Done', /^Archive all/);
    fireEvent.click(await screen.findByRole('button', { name: 'Yes' }));
    openLink({ action: 'taskstab' });
    await screen.findByRole('heading', { level: 1, name: 'All my tasks' });
    expect(getRecord('card', 'd')?.status).toBe(CardStatus.ARCHIVED);
  });

  test('only empty ones can be archived by a member who may not archive tasks', async () => {
    const customPermissions = { archive_card: { MEMBER: false } };
    await renderKanbanBoard({ Todo: 'a', Later: '' }, { board: { customPermissions } });
    for (const [section, isDisabled] of [
      ['Todo', true],
      ['Later', false],
    ] as const) {
      await chooseInSectionMenu(section);
      const item = await screen.findByText('Archive this section');
      expect(item.closest('[aria-disabled="true"]') !== null).toBe(isDisabled);
      await userEvent.keyboard('{Escape}');
      await waitFor(() => expect(screen.queryByText('Archive this section')).toBeNull());
    }
    const list = await openSectionsList();
    const buttons = list.getAllByRole<HTMLButtonElement>('button', { name: 'Archive this section' });
    expect(buttons.map(({ disabled }) => disabled)).toEqual([true, false]);
  });

  test('the list reorders, archives and creates them', async () => {
    await renderKanbanBoard({ ...COLUMNS, Later: '' });
    const list = await openSectionsList();
    await expectNoViolations(screen.getByRole('dialog'));
    const getRow = (name: string) => within(list.getByRole('listitem', { name }));
    getRow('Todo').getByRole('button', { name: /^Move/ }).focus();
    await userEvent.keyboard('{ArrowDown}{ArrowDown}{ArrowDown}');
    await expectBoard('Done:d Later: Todo:cab');

    await userEvent.click(getRow('Todo').getByRole('button', { name: 'Archive this section' }));
    await screen.findByText(/3 Tasks Total/);
    await click('Cancel');
    await userEvent.click(getRow('Later').getByRole('button', { name: 'Archive this section' }));
    await click('Yes');
    await expectBoard('Done:d Todo:cab');

    await userEvent.click(list.getByRole('button', { name: 'Add section' }));
    await userEvent.fill(await list.findByPlaceholderText('Section name'), ' ideas ');
    await userEvent.keyboard('{Enter}{Enter}');
    await expectBoard('Done:d Todo:cab ideas:');
  });
});
