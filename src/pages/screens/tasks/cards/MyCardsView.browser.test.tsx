/*
 * Drives the two card views in a browser, from the switch in the toolbar to the records that a
 * drag, a dialog or a deep link leaves behind. openCards() fills the store, opens a view and
 * changes to the cards side, while the last test stays on the tasks side. Results are read from
 * the page through getShownCards() or from the store through read(). The dates in the records are
 * relative to 10 March 2027, the day on which the clock is set.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../../test/pages/button';
import { createRecurrence } from '../../../../../test/pages/createRecurrence';
import { createTeamRecords } from '../../../../../test/pages/createTeamRecords';
import { chooseMoreOption, renderWithService } from '../../../../../test/pages/renderWithService';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { DesktopIpcAction } from '../../../../model/ipc/DesktopIpcAction';

const NOW = new Date(2027, 2, 10, 10);

// Only Date is faked, so the polling assertions still run on real timers.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: NOW, shouldAdvanceTime: true }));
afterEach(() => void vi.useRealTimers());

/**
 * Seen from 10 March, the seven days end on the 16th, so the card due on the 17th is the first one
 * outside them.
 */
const cards = [
  { id: 'Late', dueDate: '2027-03-08' },
  { id: 'Tomorrow’s', dueDate: '2027-03-11', tags: ['red'] },
  { id: 'Eighth day', dueDate: '2027-03-17' },
  { id: 'Done', dueDate: '2027-03-10', isChecked: true },
  { id: 'Done by others', dueDate: '2027-03-10', isChecked: true, sectionId: 'drafts' },
].map((card) => ({ ...card, owners: ['ada'] }));
const task = [{ id: 'dust', title: 'Dust', categoryId: 'home', dueDate: NOW.getTime(), position: '8000' }];

/**
 * The result follows the order of `cards`, not the order on the page, so it says nothing about
 * sorting.
 */
const getShownCards = () => cards.map(({ id }) => id).filter((id) => button(id).query());
const side = (name: string) => page.getByRole('radio', { name });

/**
 * Waits for the card named Late, so records passed as `shown` must include one with that name.
 */
async function openCards(viewName: string, shown: Parameters<typeof createTeamRecords>[0] = { cards }) {
  const rendered = await renderWithService({ ...createTeamRecords(shown), task }, viewName);
  await side('Studio').click();
  await expect.element(button('Late')).toBeVisible();
  return rendered;
}

test('the sidebar counts the open task and the open cards that the seven days show', async () => {
  await openCards('Next 7 days');
  const row = page.getByRole('link', { name: /^Next 7 days/ });
  // The focus has to stay on the switch although the view around it was replaced.
  await expect.element(side('Studio')).toHaveFocus();
  expect(getShownCards()).toEqual(['Late', 'Tomorrow’s', 'Done', 'Done by others']);
  // The 3 stands for Dust, Late and Tomorrow’s. The two checked cards are shown but not counted.
  await expect.element(row).toHaveTextContent('Next 7 days3');

  await chooseMoreOption('Overdue: Show');
  await expect.poll(getShownCards).toEqual(['Tomorrow’s', 'Done', 'Done by others']);
  await button('Checked status: Show').click();
  await expect.poll(getShownCards).toEqual(['Tomorrow’s']);
  // With overdue cards hidden, Late drops out of the count and leaves Dust and Tomorrow’s.
  await expect.element(row).toHaveTextContent('Next 7 days2');
});

test('moving a card changes its due date, and clearing archives only what the user may archive', async () => {
  const { read } = await openCards('All my tasks');
  await userEvent.dragAndDrop(button('Late'), button('Eighth day'), { steps: 5 });
  // The date comes from the Upcoming column, which stands for two days after today, and not from
  // the card under the pointer, which is due on the 17th.
  await expect.poll(() => read().card.get('Late')?.dueDate).toBe('2027-03-12');

  await button('Clear completed').click();
  // Two checked cards are shown, but the question counts only the one that the user may archive.
  await expect.element(page.getByRole('dialog')).toHaveTextContent('1 completed task?');
  await page.getByRole('dialog').getByRole('button', { name: 'Archive' }).click();
  const archived = [...read().card.values()].filter(({ status }) => status === CardStatus.ARCHIVED);
  expect(archived.map(({ id }) => id)).toEqual(['Done']);
});

test('a repeating card is moved to Someday only after a question, and then stops repeating', async () => {
  const repeating = { id: 'Late', dueDate: '2027-03-08', owners: ['ada'], recurrence: createRecurrence() };
  const { read } = await openCards('All my tasks', {
    cards: [repeating, { id: 'Undated', owners: ['ada'] }],
  });
  const getDates = () => [read().card.get('Late')?.dueDate, read().card.get('Late')?.recurrence?.type];
  // Cancel has to come first, because OK leaves the card in Someday without a recurrence, and a
  // second drag would have nothing to ask.
  for (const [answer, expected] of [
    ['Cancel', ['2027-03-08', 'daily']],
    ['OK', [null, undefined]],
  ] as const) {
    await userEvent.dragAndDrop(button('Late'), button('Undated'), { steps: 5 });
    await expect.element(page.getByRole('dialog')).toHaveTextContent('stops repeating');
    await button(answer).click();
    await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
    expect(getDates()).toEqual(expected);
  }
});

test('a link to a task opens it although the cards are shown, and the cards’ filter is dropped', async () => {
  const { desktop } = await openCards('All my tasks');
  await button('Filter').click();
  await button('Tags').click();
  await button('Untagged').click();
  // Tomorrow’s has a tag. Done by others has none and is still left out; the filter also receives
  // the board of each card.
  await expect.poll(getShownCards).toEqual(['Late', 'Eighth day', 'Done']);
  await userEvent.keyboard('{Escape}{Escape}');
  await side('My lists').click();
  await expect.element(button('Filter')).toBeVisible();

  await side('Studio').click();
  // The tag filter had hidden this card, so its return shows that the filter did not outlive the
  // change of side.
  await expect.element(button('Tomorrow’s')).toBeVisible();
  desktop.broadcast(
    DesktopIpcAction.DEEP_LINK,
    new Map([
      ['action', 'opentask'],
      ['taskid', 'dust'],
    ]),
  );
  // The link names a task while cards are shown, so the view must change sides before the task can
  // be selected.
  await expect.element(side('My lists')).toBeChecked();
  await expect.element(button('Dust').first()).toHaveAttribute('aria-current', 'true');
});

test('a new task that the filter hides is announced, and shown once the filters are reset', async () => {
  await renderWithService({ ...createTeamRecords({ cards }), task }, 'Next 7 days');
  await button('Filter').click();
  await page.getByRole('button', { name: 'Status' }).click();
  await page.getByText('Marked as complete').click();
  await userEvent.keyboard('{Escape}{Escape}');
  // Dust is open, so its disappearance proves that the filter is active before Rake, also open, is
  // added.
  await expect.element(button('Dust')).not.toBeInTheDocument();
  await button('Add Task').first().click();
  await expect.element(page.getByRole('textbox', { name: 'Add Task' })).toHaveFocus();
  await userEvent.keyboard('Rake{Enter}');
  await expect.element(page.getByText('Task was added, reset filters to see it.')).toBeVisible();
  await button('Reset filters').click();
  await expect.element(button('Rake')).toBeVisible();
});
