/*
 * Runs the whole application in a real browser and checks the calendar's layout, focus, scrolling
 * and the creation of items. Most tests start with `openCalendar`, which fills the store, goes to
 * the calendar with a shortcut and dismisses the prompt for an account. They then find tiles by
 * their accessible names and poll, since rendering and animations take time. Positions are
 * measured from the rendered page, so the size of the window matters, and tests that change it put
 * it back.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { addDays } from 'date-fns';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { TestRecords } from '../../../../test/pages/createStoreWrapper';
import { renderApplication, waitForAnimations } from '../../../../test/pages/renderApplication';
import { UserSettingsRecord } from '../../../model/records/UserSettingsRecord';
import { myCalendarConfig } from '../../widgets/calendarGrid/dayLayout';
import { createModalModule } from './useCreation';
// Compiling the screen on first use can take longer than a test waits for an element.
import './MyCalendarRoute';

/** "Today" must not turn into yesterday during a test. */
beforeEach(() => {
  // Only `Date` is faked, so timeouts, polls and animations run as usual. The clock starts at
  // 10:00 on 10 March 2027, as months count from 0, and moves on from there.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 2, 10, 10), shouldAdvanceTime: true });
});
afterEach(() => void vi.useRealTimers());

/**
 * Call this inside a test, when the clock is already set: `atToday(11, 5)` is then 11:05 local
 * time on the faked day, in milliseconds.
 */
const atToday = (hours: number, minutes: number) => new Date().setHours(hours, minutes, 0, 0);

async function openCalendar(dueDates: Record<string, number>, records: TestRecords = {}) {
  const task = Object.entries(dueDates).map(([title, dueDate]) => ({
    id: title,
    title,
    dueDate,
    categoryId: 'home',
  }));
  // `records` comes last, so a `task` or `category` list in it replaces the one given here.
  const application = await renderApplication({
    category: [{ id: 'home', name: 'Home', isDefault: true }],
    task,
    ...records,
  });
  await userEvent.keyboard('{Alt>}4{/Alt}');
  // A user without a calendar account is first asked to connect one.
  await screen.findByRole('button', { name: 'Connect Google Calendar' });
  // Waiting for the prompt to settle, and then to disappear, makes sure that the next keys and
  // clicks of a test reach the calendar.
  await waitForAnimations();
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => screen.queryByRole('button', { name: 'Connect Google Calendar' })).toBeNull();
  return application;
}

test('tasks that start together can be opened beside an earlier task that lasts as long', async () => {
  // Sweep and Weigh both start at 11:05 and share the button for two tasks. Glaze, five minutes
  // earlier, is not counted in it.
  await openCalendar({ Glaze: atToday(11, 0), Sweep: atToday(11, 5), Weigh: atToday(11, 5) });
  await userEvent.click(await screen.findByRole('button', { name: '2 Tasks' }));
  await screen.findByRole('button', { name: 'Weigh' });
});

test('tasks that follow each other within minutes share a place, which stays open when the first one leaves', async () => {
  await openCalendar({
    Glaze: atToday(11, 0),
    Sweep: atToday(11, 3),
    Weigh: atToday(11, 4),
    Fire: atToday(11, 29),
    Unload: atToday(11, 40),
  });
  // A task that no longer overlaps the first one has a place of its own.
  await screen.findByRole('button', { name: 'Unload' });
  // Glaze, Sweep, Weigh and Fire, from 11:00 to 11:29, make up the four.
  await userEvent.click(await screen.findByRole('button', { name: '4 Tasks' }));
  const list = within(await screen.findByRole('dialog', { name: 'Tasks' }));
  await waitForAnimations();
  // The first checkbox belongs to the earliest task, Glaze, whose removal is awaited below.
  const [first] = list.getAllByRole('checkbox');
  if (first) await userEvent.click(first);
  await userEvent.click(await list.findByRole('button', { name: 'Delete' }));
  await expect.poll(() => list.queryByRole('button', { name: 'Glaze' })).toBeNull();
  // Three tasks are left, which is enough for a shared place, so the same dialog must still list
  // them.
  expect(list.getByRole('button', { name: 'Sweep' })).toBeVisible();
});

test('a place that no longer holds several tasks closes, and does not open the next one', async () => {
  // Makes two pairs, at 11:00 and at 11:10, whose buttons have the same name.
  await openCalendar({
    Glaze: atToday(11, 0),
    Sweep: atToday(11, 0),
    Weigh: atToday(11, 10),
    Fire: atToday(11, 10),
  });
  const [first] = await screen.findAllByRole('button', { name: '2 Tasks' });
  if (first) await userEvent.click(first);
  const list = within(await screen.findByRole('dialog', { name: 'Tasks' }));
  await waitForAnimations();
  const [checkbox] = list.getAllByRole('checkbox');
  if (checkbox) await userEvent.click(checkbox);
  await userEvent.click(await list.findByRole('button', { name: 'Delete' }));
  // One task of the opened pair is left. The dialog must not carry on with the other pair,
  // although that one also holds two tasks.
  await expect.poll(() => screen.queryByRole('dialog', { name: 'Tasks' })).toBeNull();
});

test('the calendar follows a task that a key moves to the next week', async () => {
  const { desktop } = await openCalendar({ Glaze: atToday(11, 0) });
  (await screen.findByRole('button', { name: 'Glaze' })).focus();
  // Seven steps lead out of the shown week whichever day it begins with. The focus is awaited
  // after each step, because the next key acts on the focused tile.
  for (let days = 1; days <= 7; days++) {
    await userEvent.keyboard('{Alt>}{ArrowRight}{/Alt}');
    await expect.poll(() => document.activeElement?.textContent).toBe('Glaze');
  }
  // Flattens the tasks of all writes and takes the last one, which must be due on 17 March, still
  // at 11:00.
  const written = desktop.written.flatMap(({ task }) => task ?? []).at(-1);
  expect(written?.dueDate).toBe(addDays(atToday(11, 0), 7).getTime());
});

test('a task that has been created has the focus, also among others that start at the same time', async () => {
  await openCalendar({});
  const create = async (title: string) => {
    await userEvent.keyboard('{Alt>}e{/Alt}');
    // Keys typed before the field has the focus would go elsewhere.
    await waitFor(() =>
      expect(document.activeElement).toBe(screen.getByRole('textbox', { name: 'Add title' })),
    );
    await userEvent.keyboard(`${title}{Enter}`);
  };
  await create('Glaze');
  await expect.poll(() => document.activeElement?.textContent).toBe('Glaze');
  await create('Fire');
  // Both tasks got the same start, so the focus is on their shared button. `textContent` joins its
  // parts without a space, unlike the accessible name "2 Tasks".
  await expect.poll(() => document.activeElement?.textContent).toBe('2Tasks');
});

test('a day without events also has the tasks that must be scrolled into view', async () => {
  // The two tasks are near opposite ends of the day, and the test never scrolls, so both tiles
  // must be rendered regardless of what is in view.
  await openCalendar({ Fire: atToday(0, 30), Unload: atToday(23, 0) });
  await screen.findByRole('button', { name: 'Fire' });
  await screen.findByRole('button', { name: 'Unload' });
});

test.each([
  ['among the hours, where the dialog has its fields', '.MyCalendarCells__day', 0.5],
  ['among the hours, beside the dialog', '.MyCalendarCells__day', 0.05],
  ['in the row of all-day items', '.MyCalendarAllDayRow__days > div', 0.5],
])('a double click %s opens the dialog for a new item', async (_, place, left) => {
  await openCalendar({});
  // With the dialog's module loaded, the double click does not have to wait for it.
  await expect.poll(() => createModalModule.loaded).not.toBeNull();
  const scroller =
    document.querySelector('.MyCalendarGrid__scroller')?.getBoundingClientRect() ?? new DOMRect();
  const days = [...document.querySelectorAll<HTMLElement>(place)];
  // The third value of a case picks the day by its share of the row: of seven days, 0.5 gives
  // index 3 and 0.05 gives index 0.
  const day = days[Math.floor(days.length * left)] as HTMLElement;
  const box = day.getBoundingClientRect();
  const isRow = box.height < scroller.height;
  // A column of hours is taller than the scroller, so its own middle may be out of view. The click
  // aims at the middle of the visible part, measured from the top of the day: with a scroller at
  // 100 that is 600 high, and a day at -300, `y` is 100 + 300 + 300 = 700.
  const y = isRow ? box.height / 2 : scroller.top + scroller.height / 2 - box.top;
  await userEvent.dblClick(day, { position: { x: box.width / 2, y } });
  const title = await screen.findByRole('textbox', { name: 'Add title' });
  await waitForAnimations();
  await expect.poll(() => document.activeElement).toBe(title);
  // The dialog must not be inside an inert element, where it could not be used.
  expect(screen.getByRole('dialog').closest('[inert]')).toBeNull();
});

test('the title of a new item can be typed right after the shortcut', async () => {
  await openCalendar({});
  await expect.poll(() => createModalModule.loaded).not.toBeNull();
  // `fireEvent` inside `act` leaves no pause between the key and the check. The field must have
  // the focus as soon as React has rendered, or the first letters of a title would be lost.
  act(() => void fireEvent.keyDown(document.body, { key: 'e', code: 'KeyE', altKey: true }));
  expect(document.activeElement).toBe(screen.getByRole('textbox', { name: 'Add title' }));
});

test('the reminder chosen for a new task is kept when the user looks at another kind of item', async () => {
  await openCalendar({}, { user: [{ id: 'ada', currentUserSpaces: ['kiln'] }], space: [{ id: 'kiln' }] });
  await userEvent.keyboard('{Alt>}e{/Alt}');
  const dialog = within(await screen.findByRole('dialog'));
  // The button is named after the reminder that is set, so this name depends on the clock standing
  // at 10:00.
  await userEvent.click(dialog.getByRole('button', { name: 'Later today, 10:30AM' }));
  await userEvent.click(await screen.findByRole('button', { name: 'Tomorrow' }));
  await dialog.findByRole('button', { name: 'Tomorrow, 9am' });
  await userEvent.click(dialog.getByRole('radio', { name: 'Workspace task' }));
  await userEvent.click(dialog.getByRole('radio', { name: 'Personal task' }));
  await dialog.findByRole('button', { name: 'Tomorrow, 9am' });
});

// Each case names the role and label of the control to click, and the selector of what it opens.
test.each([
  ['the list of periods', 'combobox', 'Period', '[role="option"]'],
  ['a menu of the sidebar', 'button', 'Add new board', '.DropdownMenu'],
])('a click that closes %s creates nothing', async (_, role, name, popup) => {
  await openCalendar(
    {},
    {
      user: [{ id: 'ada', currentUserSpaces: ['kiln'] }],
      space: [{ id: 'kiln', name: 'Kiln', spacePermissions: ['create_board'] }],
    },
  );
  await expect.poll(() => createModalModule.loaded).not.toBeNull();
  const day = document.querySelector('.MyCalendarAllDayRow__days > :nth-child(6)') as HTMLElement;
  // An element that stays in the document but is hidden counts as closed.
  const isOpen = () => document.querySelector(popup)?.checkVisibility() === true;
  await userEvent.click(screen.getAllByRole(role, { name })[0] as Element);
  await expect.poll(isOpen).toBe(true);
  await waitForAnimations();
  // What is open may cover the day.
  await userEvent.click(day, { force: true });
  await expect.poll(isOpen).toBe(false);
  expect(screen.queryByRole('textbox', { name: 'Add title' })).toBeNull();
  // The same click creates an item once nothing is open, which shows that the day does react to
  // clicks and the check above means something.
  await userEvent.click(day);
  await screen.findByRole('textbox', { name: 'Add title' });
});

test('in the month view, the button for new items covers no day', async () => {
  await openCalendar({});
  await userEvent.click(screen.getAllByRole('combobox', { name: 'Period' })[0] as Element);
  await userEvent.click(await screen.findByRole('option', { name: 'Month' }));
  await expect.poll(() => document.querySelector('.MyCalendarMonthViewContent')).not.toBeNull();
  const weeks = document.querySelector('.MyCalendarMonthViewContent') as HTMLElement;
  const create = screen.getByRole('button', { name: 'Create' }).getBoundingClientRect();
  // The weeks must end above the button, and the button itself must fit in the window.
  expect(weeks.getBoundingClientRect().bottom).toBeLessThanOrEqual(create.top);
  expect(create.bottom).toBeLessThanOrEqual(window.innerHeight);
});

test('the focus ring is in front of the tiles that cover the focused one, which can still be clicked', async () => {
  await openCalendar({ Glaze: atToday(11, 0), Sweep: atToday(11, 5) });
  const getTile = (name: string) =>
    screen.getByRole('button', { name }).closest('.MyCalendarItem') as HTMLElement;
  await screen.findByRole('button', { name: 'Sweep' });
  // After a key press, the browser treats focus set by a script as visible focus, which
  // `:focus-visible` needs.
  await userEvent.keyboard('{Tab}');
  await expect
    .poll(() => {
      screen.getByRole('button', { name: 'Glaze' }).focus();
      return getTile('Glaze').matches(':has(:focus-visible)');
    })
    .toBe(true);
  const [focused, neighbour] = [getTile('Glaze'), getTile('Sweep')];
  // The ring is drawn by the `::after` of the day and not by the tile, so its size and place are
  // compared with those of the tile.
  const ring = getComputedStyle(focused.closest('[data-day]') as HTMLElement, '::after');
  // With 0 digits, `toBeCloseTo` accepts a difference of less than half a pixel.
  expect(Number.parseFloat(ring.width)).toBeCloseTo(focused.getBoundingClientRect().width, 0);
  expect(Number.parseFloat(ring.top)).toBeCloseTo(focused.offsetTop, 0);
  expect(ring.outlineStyle).toBe('solid');
  expect(Number(ring.zIndex)).toBeGreaterThan(Number(neighbour.style.zIndex));

  const [box, cover] = [focused.getBoundingClientRect(), neighbour.getBoundingClientRect()];
  expect(cover.left).toBeLessThan(box.right);
  // The middle of the area where both tiles overlap: if the cover begins at 150 and the focused
  // tile ends at 190, x is 170. A click there must reach the cover and not the ring above it.
  const shared = [(cover.left + box.right) / 2, (cover.top + box.bottom) / 2] as const;
  expect(neighbour.contains(document.elementFromPoint(...shared))).toBe(true);
});

test('in a low window, the month view begins with the week of today in view', async () => {
  // Late in the month, the week of today is far enough down that a window 420 pixels high has to
  // be scrolled to it.
  vi.setSystemTime(new Date(2027, 2, 30, 10));
  // The setting is stored as JSON, hence the inner quotes, and must be there before the calendar
  // opens.
  localStorage.setItem('myCalendar/timePeriodState/my_calendar', '"month"');
  const { innerWidth, innerHeight } = window;
  await page.viewport(innerWidth, 420);
  onTestFinished(() => page.viewport(innerWidth, innerHeight));
  await openCalendar({});
  const scroller = document.querySelector('.MyCalendarGrid__scroller') as HTMLElement;
  const isInView = (day: number) => {
    // The `\b` keeps `March 1` from also matching `March 10`.
    const number = screen.getByRole('button', { name: new RegExp(`^Day: .*March ${day}\\b`) });
    const [box, frame] = [number.getBoundingClientRect(), scroller.getBoundingClientRect()];
    return box.top >= frame.top && box.bottom <= frame.bottom;
  };
  expect([isInView(30), isInView(1)]).toEqual([true, false]);
});

test('another day that is opened from the month begins in the morning, and the next one keeps the hours in view', async () => {
  localStorage.setItem('myCalendar/timePeriodState/my_calendar', '"month"');
  await openCalendar({});
  await userEvent.click(screen.getByRole('button', { name: /^Day: .*March 24\b/ }));
  await screen.findByText('9 AM');
  const getHourAtTop = () => {
    const row = document.querySelector('.MyCalendarGrid__scroller') as HTMLElement;
    // Turns the scroll offset into whole hours: an offset of seven cells gives 7, so 7 AM is at
    // the top.
    return Math.round(row.scrollTop / myCalendarConfig.cellHeight);
  };
  await expect.poll(getHourAtTop).toBe(7);
  // Two cells differ from the initial seven, so a day that went back to the morning would be
  // noticed below.
  document.querySelector('.MyCalendarGrid__scroller')?.scrollTo({ top: 2 * myCalendarConfig.cellHeight });
  await userEvent.click(screen.getByRole('button', { name: 'Forward' }));
  await screen.findByRole('button', { name: /25 March/ });
  expect(getHourAtTop()).toBe(2);
});

test('the hours beside the days show their whole text in a language with long names for the time of day', async () => {
  // The language is part of the settings given at sign-in, so this test renders the application
  // itself.
  const webConfig = UserSettingsRecord.create({ language: 'th', defaultViewLastViewed: 'allmytasks' });
  await renderApplication({ category: [{ id: 'home', name: 'Home', isDefault: true }] }, (desktop) =>
    desktop.signIn({ webConfig }),
  );
  await userEvent.keyboard('{Alt>}4{/Alt}');
  const hour = await screen.findByText('12 หลังเที่ยง');
  // A range measures the text itself, which can stick out of the element that holds it.
  const text = document.createRange();
  text.selectNodeContents(hour);
  const [words, calendar] = [text, hour.closest('.MyCalendarGrid__scroller') as HTMLElement].map((part) =>
    part.getBoundingClientRect(),
  ) as [DOMRect, DOMRect];
  expect(words.left).toBeGreaterThanOrEqual(calendar.left);
});

test('in the lowest window, the end of a long note is typed above the button that stays in view', async () => {
  const { innerWidth: width, innerHeight: height } = window;
  await page.viewport(1024, 400);
  onTestFinished(() => page.viewport(width, height));
  await openCalendar({});
  await userEvent.keyboard('{Alt>}e{/Alt}');
  const note = await screen.findByPlaceholderText('Add a note');
  await userEvent.click(note);
  // Types thirteen lines, twelve of them ended by Enter, so that the note outgrows the low window.
  // Its lower edge must still end up above the button.
  await userEvent.keyboard(`${'Glaze{Enter}'.repeat(12)}Fire`);
  const save = screen.getByRole('button', { name: 'Save' });
  await expect
    .poll(() => note.getBoundingClientRect().bottom)
    .toBeLessThanOrEqual(save.getBoundingClientRect().top);
});
