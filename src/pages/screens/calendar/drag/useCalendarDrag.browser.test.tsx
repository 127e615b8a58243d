/*
 * Drags tiles in the rendered application with synthetic pointer events, in a real browser where
 * sizes, scrolling and focus count. Each test renders its own records, opens the calendar with
 * Alt+4 and drags by distances measured from the tiles on the page. Results are read from
 * `desktop.written` or from the page itself. The first group uses the current month, while the
 * second fixes the date to a Monday in March 2027.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { addDays, lightFormat, setDate, startOfWeek } from 'date-fns';
import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createTeamRecords } from '../../../../../test/pages/createTeamRecords';
import { renderApplication, waitForAnimations } from '../../../../../test/pages/renderApplication';
import { TaskAlertRepeatEndType } from '../../../../model/enums/TaskAlertRepeatEndType';
import { TaskRepeatingMethod } from '../../../../model/enums/TaskRepeatingMethod';
import { TaskAlertRecord } from '../../../../model/records/TaskAlertRecord';
// Compiling the screen on first use can take longer than a test waits for an element.
import '../MyCalendarRoute';

/** Returns a function that drags an element from a point by the given distances, one after the other. */
function createDrag(element: Element, [x, y]: readonly [number, number]) {
  // Distances count from the point where the drag began, not from the previous move. The moves [0,
  // 5] and [0, -15] therefore end 15 pixels above the start.
  const send = (type: string, [right, down]: readonly [number, number]) => {
    const position = { clientX: x + right, clientY: y + down };
    fireEvent(element, new PointerEvent(type, { bubbles: true, ...position }));
  };
  return async (...moves: readonly (readonly [number, number])[]) => {
    send('pointerdown', [0, 0]);
    for (const move of moves) {
      send('pointermove', move);
      // The hours scroll with the frames.
      for (let frame = 0; frame < 5; frame++) await new Promise(requestAnimationFrame);
    }
    // The pointer is released where the last move ended, or at the start if there was none.
    send('pointerup', moves.at(-1) ?? [0, 0]);
  };
}

describe('a card from Tuesday to Thursday in a month', () => {
  // The week of the 15th lies in the middle of any month. From the day before this Tuesday to the
  // Friday after it, no date that the tests use falls outside the month.
  const tuesday = addDays(startOfWeek(setDate(new Date(), 15)), 2);
  const getDay = (offset: number) => lightFormat(addDays(tuesday, offset), 'yyyy-MM-dd');

  async function openMonth(names: readonly string[]) {
    const cards = names.map((id) => ({ id, owners: ['ada'], startDate: getDay(0), dueDate: getDay(2) }));
    // Has to be stored before the application renders. The value is JSON, hence the quotes inside
    // the string.
    localStorage.setItem('myCalendar/timePeriodState/my_calendar', '"month"');
    onTestFinished(() => localStorage.clear());
    const { desktop } = await renderApplication(createTeamRecords({ cards }));
    await userEvent.keyboard('{Alt>}4{/Alt}');
    // Returned as a function, so that each call also sees what has been written since. Writes
    // without cards add nothing.
    return () => desktop.written.flatMap(({ card }) => card ?? []);
  }

  test('moves by as many days as the pointer, wherever it is taken', async () => {
    const getWrites = await openMonth(['Glaze']);
    const title = await screen.findByRole('button', { name: 'Glaze' });
    const tile = title.closest('[data-item-id]') as HTMLElement;
    const { left, top, width } = tile.getBoundingClientRect();
    // The tile is three days wide, so 0.75 of its width lies within the third day, Thursday.
    const dragFromThirdDay = createDrag(tile, [left + width * 0.75, top + 8]);
    // Ends at 0.9 of the width, still on Thursday, and so must write nothing.
    await dragFromThirdDay([width * 0.15, 0]);
    // Ends at half the width, on Wednesday, which is one day earlier.
    await dragFromThirdDay([width * -0.25, 0]);
    await waitFor(() => expect(getWrites()).not.toEqual([]));
    // Exactly one entry is expected, which also proves that the first drag wrote nothing. The card
    // now runs from Monday to Wednesday.
    expect(getWrites()).toMatchObject([{ startDate: getDay(-1), dueDate: getDay(1) }]);
  });

  test('moves by one day from the list of its third day to the day after', async () => {
    // Twenty cards are too many for a day in the month, which makes the buttons for the remaining
    // ones appear.
    const getWrites = await openMonth(Array.from({ length: 20 }, (_, index) => `Card ${index}`));
    await screen.findByRole('button', { name: 'Connect Google Calendar' });
    await waitForAnimations();
    // The dialog that offers to connect a calendar has to be gone before the days can be clicked.
    await userEvent.keyboard('{Escape}');
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
    // The cards cover three days, and the third button belongs to Thursday.
    const [, , more] = await screen.findAllByRole('button', { name: /more/ });
    await userEvent.click(more as HTMLElement);
    const list = await screen.findByRole('dialog');
    await waitForAnimations();
    const tile = list.querySelector('[data-item-id]') as HTMLElement;
    const { left, top } = tile.getBoundingClientRect();
    const friday = document.querySelector(`[data-day="${addDays(tuesday, 3).getTime()}"]`) as HTMLElement;
    const { right, bottom } = friday.getBoundingClientRect();
    // A short move starts the drag, and the second leads to a point 5 pixels inside the lower
    // right corner of Friday. The grab point is subtracted, because moves are distances from it.
    await createDrag(tile, [left + 20, top + 8])([30, 0], [right - 5 - left - 20, bottom - 5 - top - 8]);
    await waitFor(() => expect(getWrites()).not.toEqual([]));
    // From Thursday's list to Friday is one day, so the card moves to Wednesday through Friday,
    // even though it starts on Tuesday.
    expect(getWrites()).toMatchObject([{ startDate: getDay(1), dueDate: getDay(3) }]);
  });
});

describe('among the hours of a week without all-day items', () => {
  // Months count from 0, so this is March 8 at 10:00. The tasks of Tuesday lie in the future and
  // can be moved without being refused.
  const MONDAY = new Date(2027, 2, 8, 10).getTime();
  // Only `Date` is replaced. Timers and animation frames stay real, since the drags and
  // `waitForAnimations` have to wait for them.
  beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: MONDAY, shouldAdvanceTime: true }));
  afterEach(() => void vi.useRealTimers());

  async function openTask(dueDate: Date, fields: object = {}) {
    const { desktop } = await renderApplication({
      category: [{ id: 'home', name: 'Home', isDefault: true }],
      task: [{ id: 'glaze', title: 'Glaze', dueDate: dueDate.getTime(), categoryId: 'home', ...fields }],
    });
    await userEvent.keyboard('{Alt>}4{/Alt}');
    await screen.findByRole('button', { name: 'Connect Google Calendar' });
    await waitForAnimations();
    await userEvent.keyboard('{Escape}');
    // While the dialog closes, it keeps the focus.
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
    const title = await screen.findByRole('button', { name: 'Glaze' });
    const tile = title.closest('[data-item-id]') as HTMLElement;
    const scroller = tile.closest('.MyCalendarGrid__scroller') as HTMLElement;
    // One column is one day, so multiples of this width move a task by whole days.
    const columnWidth = tile.closest('[data-day]')?.getBoundingClientRect().width ?? 0;
    // Takes the last task written. If there is none, the date is invalid and equals no expected
    // one, so `waitFor` keeps waiting.
    const getDueDate = () =>
      new Date(Number(desktop.written.flatMap(({ task }) => task ?? []).at(-1)?.dueDate));
    return { tile, scroller, columnWidth, getDueDate };
  }

  test.each(['Escape', 'a drop'])('after %s, the dragged task has the focus', async (end) => {
    const { tile, columnWidth } = await openTask(new Date(2027, 2, 9, 11, 10));
    // A press beside the title takes the focus from everything.
    (document.activeElement as HTMLElement).blur();
    const { left, top } = tile.getBoundingClientRect();
    // Sent by hand instead of through `createDrag`, because the Escape key has to be pressed
    // between the move and the release.
    const send = (type: string, clientX: number) =>
      fireEvent(tile, new PointerEvent(type, { bubbles: true, clientX, clientY: top + 5 }));
    send('pointerdown', left + 9);
    send('pointermove', left + 9 + columnWidth);
    if (end === 'Escape') await userEvent.keyboard('{Escape}');
    send('pointerup', left + 9 + columnWidth);
    // The tile may have been rendered anew in another column, so the focus is recognised by its
    // text and not by the old element.
    await waitFor(() => expect(document.activeElement?.textContent).toBe('Glaze'));
  });

  // Seven pixels are too few to change the time, so 11:10 keeps its odd minutes. 24 pixels are
  // half an hour, which leads to 11:40 and from there to the quarter at 11:45. The last row stays
  // on its day during the drag, and Alt with the right arrow then moves it to Wednesday.
  test.each([
    ['straight sideways', [1, 0], new Date(2027, 2, 10, 11, 10)],
    ['sideways by a hand that is not quite steady', [1, 7], new Date(2027, 2, 10, 11, 10)],
    ['sideways and down by half an hour', [1, 24], new Date(2027, 2, 10, 11, 45)],
    ['by a click that slips, and then by a key', [0, 7], new Date(2027, 2, 10, 11, 10)],
  ] as const)('a task of Tuesday at 11:10 is dragged %s', async (_, [days, down], expected) => {
    const { tile, scroller, columnWidth, getDueDate } = await openTask(new Date(2027, 2, 9, 11, 10));
    const column = tile.closest('[data-day]');
    const getHoursTop = () => column?.getBoundingClientRect().top;
    const top = getHoursTop();
    const tops = [top];
    // Notes the top of the column at each change in the grid, so that even a brief jump of the
    // hours during the drag is caught.
    const observer = new MutationObserver(() => tops.push(getHoursTop()));
    observer.observe(scroller, { childList: true, subtree: true, attributes: true });
    const box = tile.getBoundingClientRect();
    await createDrag(tile, [box.left + 9, box.top + 5])([days * columnWidth, 0], [days * columnWidth, down]);
    // Stops before the key is used, because only the drag is being measured.
    observer.disconnect();
    // A set with a single value means that the hours stood still from start to end.
    expect(new Set(tops)).toEqual(new Set([top]));
    if (days === 0) {
      screen.getByRole('button', { name: 'Glaze' }).focus();
      await userEvent.keyboard('{Alt>}{ArrowRight}{/Alt}');
    }
    await waitFor(() => expect(getDueDate()).toEqual(expected));
  });

  test('the row for whole days, which takes no tasks, is no target for one', async () => {
    const { tile, columnWidth } = await openTask(new Date(2027, 2, 9, 11));
    const row = document.querySelector('.MyCalendarAllDayRow') as HTMLElement;
    const marked = new Set<Element>();
    // Marks are collected while the drag is going on, as they may be gone once the pointer is
    // released.
    const observer = new MutationObserver(() => {
      for (const element of document.querySelectorAll('[data-drop-over]')) marked.add(element);
    });
    observer.observe(document.body, { subtree: true, attributeFilter: ['data-drop-over'] });
    const box = tile.getBoundingClientRect();
    // The distance from the grab point to 5 pixels above the lower edge of the row for whole days.
    // It is negative, which means upwards.
    const up = row.getBoundingClientRect().bottom - 5 - (box.top + 5);
    await createDrag(tile, [box.left + 9, box.top + 5])([columnWidth, 0], [columnWidth, up]);
    observer.disconnect();
    // Exactly one element was marked, and it lies outside the row. An empty list would fail as
    // well, so the test can't pass without a drag.
    expect([...marked].map((element) => row.contains(element))).toEqual([false]);
  });

  test('a repeating task stays where it was dropped until the user cancels, and then has the focus', async () => {
    const { tile, columnWidth } = await openTask(new Date(2027, 2, 9, 11), {
      repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_DAY,
      alert: TaskAlertRecord.create({ repeatEndType: TaskAlertRepeatEndType.REPEAT_END_NEVER }),
    });
    // Looks the title up again on each call, because the task may be shown by a new element after
    // it moves.
    const getDay = () => screen.getByText('Glaze').closest('[data-day]')?.getAttribute('data-day');
    const [box, before] = [tile.getBoundingClientRect(), getDay()];
    await createDrag(tile, [box.left + 9, box.top + 5])([columnWidth, 0]);
    const cancel = await screen.findByRole('button', { name: 'Cancel' });
    // The question is still open here, so the new day can only come from the preview.
    expect(Number(getDay())).toBe(new Date(2027, 2, 10).getTime());
    await waitForAnimations();
    await userEvent.click(cancel);
    // Cancelling empties the preview, and the task is back on its first day.
    await waitFor(() => expect(getDay()).toBe(before));
    await waitFor(() => expect(document.activeElement?.textContent).toBe('Glaze'));
  });

  test.each([
    ['down', [0, 8]],
    ['sideways into the next day', [5, 5]],
  ] as const)('a click that slips %s opens the task and leaves it in place', async (_, slip) => {
    const { tile, getDueDate } = await openTask(new Date(2027, 2, 9, 11, 10));
    const box = tile.getBoundingClientRect();
    // The tile is taken 2 pixels from its right edge, so a slip of 5 pixels to the right already
    // crosses into the next day.
    await createDrag(tile, [box.right - 2, box.top + 5])(slip);
    // Synthetic pointer events don't cause a click in the browser, so the one that would follow is
    // sent separately.
    fireEvent.click(screen.getByRole('button', { name: 'Glaze' }));
    await screen.findByRole('button', { name: 'Mark as complete' });
    expect(getDueDate()).toEqual(new Date(2027, 2, 9, 11, 10));
  });

  test('the hours scroll only if the pointer moves towards their edge', async () => {
    const { tile, scroller, columnWidth, getDueDate } = await openTask(new Date(2027, 2, 9, 11));
    const row = document.querySelector('.MyCalendarAllDayRow') as HTMLElement;
    // Scrolls until the top of the tile lies 10 pixels below the row for whole days, close to the
    // upper edge of the visible hours.
    scroller.scrollTop += tile.getBoundingClientRect().top - row.getBoundingClientRect().bottom - 10;
    const first = scroller.scrollTop;
    // Measured after scrolling, since the position from before no longer holds.
    const box = tile.getBoundingClientRect();
    // Taken 22 pixels below the edge, the pointer moves sideways and then 5 pixels down, away from
    // it. Being near the edge must not be enough to scroll.
    await createDrag(tile, [box.left + 9, box.top + 12])([columnWidth, 0], [columnWidth, 5]);
    expect(scroller.scrollTop).toBe(first);
    await waitFor(() => expect(getDueDate()).toEqual(new Date(2027, 2, 10, 11)));

    // The task now stands in Wednesday's column, so its tile has to be found again.
    const moved = screen.getByRole('button', { name: 'Glaze' }).closest('[data-item-id]') as HTMLElement;
    // The second move ends 15 pixels above the grab point, only 7 below the edge, and this time
    // the pointer is moving towards it.
    await createDrag(moved, [box.left + columnWidth + 9, box.top + 12])([0, 5], [0, -15]);
    expect(scroller.scrollTop).toBeLessThan(first);
  });
});
