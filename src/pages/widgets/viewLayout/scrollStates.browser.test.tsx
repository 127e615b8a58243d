/*
 * Tests that a board or task list reopens at the scroll position where the user left it. The whole
 * application is rendered with long data, `scrollAndLeave` scrolls a view and records what is
 * visible, and the tests compare this with what appears on return. Two exceptions are covered as
 * well: the target of a link takes precedence over the remembered position, and a change of a
 * board's view starts at the top.
 */
import { isEqual, range } from 'es-toolkit';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { renderApplication, waitForAnimations } from '../../../../test/pages/renderApplication';
import { getTestPosition } from '../../../../test/pages/renderKanbanBoard';
import { TASK_GROUPS_VIEW_USS_KEY } from '../../../model/config/storageKeys';
import { BoardViewType } from '../../../model/enums/BoardViewType';
import { TaskGroupsView } from '../../../model/enums/TaskGroupsView';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';
import { getUserSessionStorageKeyNameInStorage } from '../../auth/userSessionStorageKeys';

/**
 * `kanban` and `table` choose the view of the board, `list` and `columns` that of the task groups.
 */
type Layout = 'kanban' | 'table' | 'list' | 'columns';

const DAY_MS = 24 * 60 * 60 * 1000;

/** Starts the page with a long board and a long list, whose tasks are due today and on the three days after. */
function start(layout: Layout) {
  // Noon leaves room for a clock change: adding multiples of 24 hours may shift the time by an
  // hour, but it still falls on the intended day.
  const noon = new Date().setHours(12);
  return renderApplication(
    {
      category: [
        { id: 'home', name: 'Home', position: '8000', isDefault: true },
        { id: 'empty', name: 'Empty', position: '9000' },
      ],
      task: range(200).map((index) => ({
        id: `t${index}`,
        title: `t${index}`,
        categoryId: 'home',
        position: getTestPosition(index),
        dueDate: noon + (index % 4) * DAY_MS,
      })),
      user: [{ id: 'ada', currentUserSpaces: ['studio'] }],
      space: [{ id: 'studio', name: 'Studio', currentUserBoards: { plan: true } }],
      board: [
        {
          id: 'plan',
          name: 'Plan',
          spaceId: 'studio',
          position: '8000',
          webPreferredView: layout === 'table' ? BoardViewType.Table : BoardViewType.Kanban,
          boardPermissions: ['edit_board'],
        },
      ],
      section: range(12).map((s) => ({
        id: `s${s}`,
        name: `S${s}`,
        boardId: 'plan',
        position: getTestPosition(s),
      })),
      // Every third card is taller than a column assumes until it has measured it.
      card: range(12 * 60).map((index) => ({
        id: `c${index}`,
        name: `c${index} ${index % 3 === 0 ? 'of several lines '.repeat(6) : ''}`,
        sectionId: `s${Math.floor(index / 60)}`,
        position: getTestPosition(index),
      })),
    },
    ({ stored }) => {
      const view = layout === 'columns' ? TaskGroupsView.MULTI_COLUMN : TaskGroupsView.SINGLE_COLUMN;
      stored.set(getUserSessionStorageKeyNameInStorage(TASK_GROUPS_VIEW_USS_KEY), String(view));
    },
  );
}

/**
 * Matches the start of the name, so text after it in the link does no harm.
 */
const getLink = (name: string) => page.getByRole('link', { name: new RegExp(`^${name}`) });
/**
 * The first word is the id, as in "c0" for a card named "c0 of several lines".
 */
const getId = (item: Element | null) => item?.textContent?.split(' ')[0];

/** Returns the tasks or cards that are in view, each with its place in what scrolls it. */
function getItemsInView(): string[] {
  const main = document.querySelector('main')?.getBoundingClientRect() ?? new DOMRect();
  return [...document.querySelectorAll('main [data-row-focus]')].flatMap((item) => {
    const scroller = item.closest('.ColumnList, .BoardTable, .TaskGroups__scroll')?.getBoundingClientRect();
    // An item that is partly visible counts, and its offset from the top of the scroller is then
    // negative if its upper part is cut off.
    const { top, bottom, left, right } = item.getBoundingClientRect();
    if (!scroller || bottom <= scroller.top || top >= scroller.bottom) return [];
    // Columns can lie beside the visible part of the page, so the horizontal check uses `main` and
    // not the item's own scroller.
    if (right <= main.left || left >= main.right) return [];
    return `${getId(item)} at ${Math.round(scroller.left)}, ${Math.round(top - scroller.top)}`;
  });
}

const getIdsInView = () => getItemsInView().map((item) => item.split(' ')[0]);

/** Opens the view, scrolls it as the wheel does, in steps that measure the items on the way, and leaves it. */
async function scrollAndLeave(name: string, selector: string, { left = 0, top = 0 }): Promise<string[]> {
  await getLink(name).click();
  await expect.poll(getItemsInView).not.toEqual([]);
  await waitForAnimations();
  const first = getItemsInView();
  // Ten steps from 1 to 10: a `top` of 1500 is reached in jumps of 150 pixels.
  for (const step of range(1, 11)) {
    document.querySelector(selector)?.scrollTo({ left: (left * step) / 10, top: (top * step) / 10 });
    await waitForAnimations();
  }
  // A column that has come into view is rendered a little later.
  let last: string[] = [];
  // True once two successive polls, 200 ms apart, read the same non-empty items. Each call
  // replaces `last`, which is also the result of the function.
  const isSettled = () => {
    const previous = last;
    last = getItemsInView();
    return last.length > 0 && isEqual(last, previous);
  };
  await expect.poll(isSettled, { interval: 200 }).toBe(true);
  // Guards against a selector that matches nothing or can't scroll, with which the later
  // comparisons would prove nothing.
  expect(last).not.toEqual(first);
  // The empty category shows no items, so an empty result means that the previous view is gone.
  await getLink('Empty').click();
  await expect.poll(getItemsInView).toEqual([]);
  return last;
}

test.each([
  ['Plan', 'kanban', '.KanbanView', { left: 2000 }],
  ['Plan', 'kanban', '[data-group-id="s0"] .ColumnList', { top: 1500 }],
  ['Plan', 'table', '.BoardTable', { top: 4000 }],
  ['Home', 'list', '.TaskGroups__scroll', { top: 3010 }],
  ['Home', 'columns', '.TaskGroups__scroll', { top: 3010 }],
  ['All my tasks', 'list', '.TaskGroups__scroll', { top: 3010 }],
  ['All my tasks', 'columns', '.ColumnList', { top: 2010 }],
  ['Next 7 days', 'columns', '.MultiColumnView', { left: 600 }],
] as const)('%s as %s opens where the user left it: %s', async (name, layout, selector, distance) => {
  await start(layout);
  const left = await scrollAndLeave(name, selector, distance);

  const frames: string[][] = [];
  let frame = 0;
  const watch = () => {
    frames.push(getItemsInView());
    frame = requestAnimationFrame(watch);
  };
  // Starts before the click, so that a first frame at the wrong position is recorded too.
  watch();
  await getLink(name).click();
  await expect.poll(getItemsInView).not.toEqual([]);
  await waitForAnimations();
  // The down arrow leads from the sidebar to the first row, which must not be one that is out of view.
  await userEvent.keyboard('{ArrowDown}');
  await expect.poll(() => document.activeElement?.closest('main')).not.toBeNull();
  await waitForAnimations();
  cancelAnimationFrame(frame);
  // Focusing a row outside the view would scroll to it, or leave the focus where the user can't
  // see it.
  expect(getIdsInView()).toContain(getId(document.activeElement));
  // Frames without items are dropped. The others must all equal the state on leaving, so a single
  // frame that shows another position fails the test.
  expect(new Set(frames.filter(({ length }) => length > 0).map(String))).toEqual(new Set([String(left)]));
});

// Each target is near the start and was scrolled out of view: `t4` is the second task due today,
// since 4 % 4 is 0.
test.each([
  ['Plan', 'kanban', '.KanbanView', { left: 2000 }, 'card', 'c1'],
  ['Plan', 'kanban', '[data-group-id="s0"] .ColumnList', { top: 1500 }, 'card', 'c1'],
  ['Plan', 'table', '.BoardTable', { top: 4000 }, 'card', 'c1'],
  ['All my tasks', 'list', '.TaskGroups__scroll', { top: 3010 }, 'task', 't4'],
] as const)(
  '%s as %s still opens at the target of a link: %s',
  async (name, layout, selector, distance, kind, id) => {
    const { desktop } = await start(layout);
    await scrollAndLeave(name, selector, distance);
    // For a card, this sends the action `opencard` with the id under `cardid`.
    desktop.broadcast(
      DesktopIpcAction.DEEP_LINK,
      new Map([
        ['action', `open${kind}`],
        [`${kind}id`, id],
      ]),
    );
    await expect.poll(getIdsInView).toContain(id);
  },
);

test('another view of a board starts at the top', async () => {
  await start('table');
  const left = await scrollAndLeave('Plan', '.BoardTable', { top: 4000 });
  await getLink('Plan').click();
  // Shows first that the position is remembered, so that the loop tests the change of view and not
  // a position that was never stored.
  await expect.poll(getItemsInView).toEqual(left);
  // Returning to the table also has to start at the top, although that is where the user had
  // scrolled.
  for (const view of ['Kanban', 'Table']) {
    await page.getByRole('button', { name: /^View: / }).click();
    await page.getByRole('button', { name: view, exact: true }).click();
    await expect.poll(getIdsInView).toContain('c0');
  }
});
