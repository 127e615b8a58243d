/*
 * Operates the calendar with the pointer and the keyboard and checks where events and tasks end
 * up, including while requests fail or are held back. Pointer positions are calculated from the
 * boxes of rendered elements and a fixed height per hour. Route handlers and request listeners
 * decide when a write may go on, or count how many were sent. Each test creates its own account
 * and application, but the steps within a test build on each other.
 */
import type { Locator, Page, Request } from 'playwright';
import { expect, test } from 'vitest';
import { button } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';

stubMiddayTimeZone();

/**
 * The height of an hour in the grid, in pixels. Midnight is at the top of a column, so 2 PM is 14
 * * 48 = 672 pixels below it.
 */
const HOUR = 48;

const getTile = (page: Page, title: string) => page.locator('.MyCalendarItem', { hasText: title });

/** The column of a day of the shown week, from 0. */
const getDay = (page: Page, index: number) => page.locator('.MyCalendarCells__day').nth(index);

async function getBox(element: Locator) {
  // The box is a snapshot relative to the viewport. After scrolling or changing the shown days it
  // has to be read again.
  const box = await element.boundingBox();
  if (!box) throw new Error('The element is not visible');
  return box;
}

/** Presses the mouse at a point, and releases it at another. */
async function dragMouse(page: Page, from: readonly [number, number], to: readonly [number, number]) {
  await page.mouse.move(...from);
  await page.mouse.down();
  // Several moves are sent on the way, so that the page recognises a drag instead of a click.
  await page.mouse.move(...to, { steps: 8 });
  await page.mouse.up();
}

/** Waits until the tile is in the column of the given day and shows the text. */
async function expectTile(page: Page, title: string, day: number, text: string): Promise<void> {
  // The tile is searched for inside the column, so the right time on the wrong day doesn't count.
  // There is no result to check: a tile that never matches ends in a timeout.
  await getDay(page, day).locator('.MyCalendarItem', { hasText: title }).getByText(text).waitFor();
}

test('events are shown although one calendar is broken, and are created, moved and kept', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { page } = await startApplication({ account });
  await page.setViewportSize({ width: 1400, height: 900 });
  await page.getByRole('link', { name: 'My Calendar' }).waitFor();

  const googleEvents = '**/calendar/v3/calendars/**';
  // Installed before the calendar is opened, so that its first requests for Google events already
  // fail.
  await page.route(googleEvents, (route) => route.fulfill({ status: 500, body: '{}' }));
  await page.keyboard.press('Alt+4');
  await getTile(page, 'Clay order').waitFor();
  await getTile(page, 'Swimming lesson').waitFor();
  // The two events of the other calendars are visible by now, so this count isn't read from a
  // calendar that is still empty.
  expect(await getTile(page, 'Glaze review').count()).toBe(0);
  await page.unroute(googleEvents);
  await button(page, 'Sync menu').click();
  await getTile(page, 'Glaze review').waitFor();

  await button(page, 'Forward').click();
  // The box is used for both drags below. From 14 * 48 = 672 to 16 * 48 = 768 pixels is two hours,
  // which gives 2 PM to 4 PM.
  const { x, y } = await getBox(getDay(page, 2));
  // The grid is scrolled, but its column still begins at midnight.
  await dragMouse(page, [x + 60, y + 14 * HOUR], [x + 60, y + 16 * HOUR]);
  const title = page.getByRole('textbox', { name: 'Add title' });
  await title.fill('Given up');
  // An event that is discarded while it is still being saved doesn't appear later, beside the next one.
  const isWrite = (request: Request) => request.method() !== 'GET' && /\/events?\b/.test(request.url());
  // The promise runs its callback at once, so `release` is already the real function when the
  // route below is installed.
  let release = () => {};
  const isReleased = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Holds back only the writes. Once released, the promise stays resolved, so the save of the
  // second event passes without a delay.
  await page.route('**', async (route) => {
    if (isWrite(route.request())) await isReleased;
    await route.continue();
  });
  await button(page, 'Save').click();
  await page.keyboard.press('Escape');
  await button(page, 'Yes').click();
  await title.waitFor({ state: 'detached' });
  // Draws the second event at the same place while the first save is still held.
  await dragMouse(page, [x + 60, y + 14 * HOUR], [x + 60, y + 16 * HOUR]);
  await title.fill('Kiln meeting');
  // Lets the first save finish while the second form is open, which is when a discarded event
  // could come back.
  release();
  await button(page, 'Save').click();
  await expectTile(page, 'Kiln meeting', 2, '2:00PM – 4:00PM');
  // Checked after the second event has appeared, so the held save has had its chance to add a
  // tile.
  expect(await getTile(page, 'Given up').count()).toBe(0);
  await page.unroute('**');

  const tile = await getBox(getTile(page, 'Kiln meeting'));
  const column = await getBox(getDay(page, 3));
  // The tile is gripped 10 pixels below its top and dropped 48 pixels higher in the next column:
  // one day later and one hour earlier, with its length unchanged.
  await dragMouse(page, [tile.x + 20, tile.y + 10], [column.x + 20, tile.y + 10 - HOUR]);
  await expectTile(page, 'Kiln meeting', 3, '1:00PM – 3:00PM');
  // The page is reloaded before the last change has reached the provider.
  await page.route('**', (route) => (isWrite(route.request()) ? undefined : route.continue()));
  // Writes now get no answer, because the handler neither continues nor aborts them. The wait
  // begins before the key is pressed, since a request sent earlier would be missed.
  const write = page.waitForRequest(isWrite);
  await button(page, 'Kiln meeting').focus();
  // Moves only the end, by a quarter of an hour, from 3:00 to 3:15.
  await page.keyboard.press('Alt+Shift+ArrowDown');
  await expectTile(page, 'Kiln meeting', 3, '1:00PM – 3:15PM');
  await write;
  // The request has been sent but not answered. Without this, the writes after the reload would be
  // held as well.
  await page.unroute('**');

  await page.reload();
  // The reloaded page shows the current week again, and the event is in the next one.
  await button(page, 'Forward').click();
  await expectTile(page, 'Kiln meeting', 3, '1:00PM – 3:15PM');
});

test('a task is created for the next half hour, loses its date, and gets another one', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { page } = await startApplication({ account });
  await page.setViewportSize({ width: 1400, height: 900 });
  await page.getByRole('link', { name: 'My Calendar' }).click();
  await button(page, 'Create').click();
  const personal = page.getByRole('radio', { name: 'Personal task' });
  await personal.click();
  const place = await getBox(personal);
  // Stops the new form where its animation starts, to see that it doesn't move the tabs from there.
  await page.evaluate(() => {
    const still = new CSSStyleSheet();
    still.replaceSync('*, ::before, ::after { animation-play-state: paused !important }');
    document.adoptedStyleSheets = [still];
  });
  await page.getByRole('radio', { name: 'Event' }).click();
  // This field belongs to the event form, so the new form is in place, with its animation stopped,
  // when the tabs are measured.
  await page.getByRole('textbox', { name: 'Add location' }).waitFor();
  expect(await getBox(personal)).toEqual(place);
  await page.evaluate(() => {
    document.adoptedStyleSheets = [];
  });
  await personal.click();
  await page.getByRole('textbox', { name: 'Add title' }).fill('Sweep the studio');
  await page.keyboard.press('Enter');
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  await page.getByRole('combobox', { name: 'Period' }).click();
  // With a single day shown, column 0 is the whole grid.
  await page.getByRole('option', { name: 'Day', exact: true }).click();
  const task = getTile(page, 'Sweep the studio');
  await button(page, 'No due date').click();
  const panel = page.getByRole('complementary', { name: 'No due date' });
  const list = await getBox(panel.getByText('Personal', { exact: true }));
  const tile = await getBox(task);
  // Drops the task 60 pixels below the top of the heading, inside the list under it.
  await dragMouse(page, [tile.x + 40, tile.y + 10], [list.x + 40, list.y + 60]);
  const row = panel.getByText('Sweep the studio');
  await row.waitFor();

  await button(page, 'Forward').click();
  // Both boxes are read after the calendar has moved on by a day, because the drag needs their
  // current positions.
  const from = await getBox(row);
  const day = await getBox(getDay(page, 0));
  // The row is gripped 8 pixels below its top, so the same 8 pixels are added to the target. The
  // top of the row then lies at 15 * 48 = 720 pixels, which is 15:00.
  await dragMouse(page, [from.x + 10, from.y + 8], [day.x + 100, day.y + 15 * HOUR + 8]);
  await task.waitFor();
  const readDueDate = async () => {
    // Fetches the account's latest data first, since the device knows nothing of changes made in
    // the page until it pulls.
    await account.device.pull();
    const dueDate = account.device.all('task').find(({ title }) => title === 'Sweep the studio')?.dueDate;
    // The Swedish format is a plain 24-hour time such as 15:00:00. While the task isn't found, the
    // result is "Invalid Date" and the poll goes on.
    return new Date(Number(dueDate)).toLocaleTimeString('sv');
  };
  await expect.poll(readDueDate).toBe('15:00:00');
});

test('an event is created and moved with the keyboard, and the calendar says when it takes place', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { page } = await startApplication({ account });
  await page.getByRole('link', { name: 'My Calendar' }).waitFor();
  await page.keyboard.press('Alt+4');
  await getTile(page, 'Clay order').waitFor();

  await page.keyboard.press('Alt+e');
  await page.locator('input:focus, textarea:focus').waitFor();
  await page.keyboard.type('Kiln check');
  // Two steps lead from the title to the start time.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await page.keyboard.type('1545');
  // The first Enter only accepts the time.
  await page.keyboard.press('Enter');
  const time = page.getByRole('combobox', { name: 'From' });
  await expect.poll(() => time.inputValue()).toBe('3:45 PM');
  await page.keyboard.press('Enter');

  const getFocused = () => page.locator(':focus').getAttribute('aria-description');
  await page.locator('.MyCalendarItem :focus', { hasText: 'Kiln check' }).waitFor();
  // The event got half an hour by default: 3:45 to 4:15. The day is matched only by its form,
  // because it depends on when the test runs.
  expect(await getFocused()).toMatch(/^\w+day, \w+ \d+, 3:45PM – 4:15PM$/);
  await page.keyboard.press('Alt+ArrowDown');
  // Waits only for the text to be in the document, because an announcement for screen readers
  // needn't be visible.
  await page.getByText(/^Kiln check: \w+day, \w+ \d+, 4:00PM – 4:30PM$/).waitFor({ state: 'attached' });
});

/** Moves a tile by several quarters of an hour with the keyboard. */
async function moveDown(tile: Locator, steps: number): Promise<void> {
  await tile.focus();
  // No timer can run between these keys, however slow the computer is.
  await tile.evaluate(async (_, count) => {
    for (let step = 0; step < count; step++) {
      const init = { key: 'ArrowDown', altKey: true, bubbles: true, cancelable: true };
      // The focused element is looked up for each key, as a move may render the tile anew. The
      // event has to bubble to reach listeners on its ancestors.
      document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', init));
      // Lets waiting promise callbacks run before the next key.
      await Promise.resolve();
    }
  }, steps);
}

test('keys that move an event with guests several times ask once about e-mails, and giving up undoes them all', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { page } = await startApplication({ account });
  await page.getByRole('link', { name: 'My Calendar' }).waitFor();
  await page.keyboard.press('Alt+4');
  const event = button(page, 'Glaze review');
  const readStart = async () => {
    // Takes the start out of a description such as "1:15PM – 2:15PM". Without a match the parts
    // are undefined and the result is NaN, which equals no expected time.
    const time = /(\d+):(\d\d)(AM|PM) –/.exec((await event.getAttribute('aria-description')) ?? '') ?? [];
    // Minutes since midnight: 1:15PM gives 60 + 15 + 720 = 795. The remainder turns 12 into 0, so
    // 12:30PM gives 750 and 12:30AM gives 30.
    return (Number(time[1]) % 12) * 60 + Number(time[2]) + (time[3] === 'PM' ? 720 : 0);
  };
  const first = await readStart();
  const isWrite = (request: Request) => request.method() === 'PUT';
  const writes: Request[] = [];
  // Listens from before the first move, so writes of the attempt that is given up would be counted
  // too.
  page.on('request', (request) => isWrite(request) && writes.push(request));
  const moveThreeTimes = async () => {
    await moveDown(event, 3);
    await page.getByRole('dialog', { name: 'Would you like to send update emails' }).waitFor();
    // Three quarters of an hour are already shown while the question is still open.
    expect(await readStart()).toBe(first + 45);
  };

  await moveThreeTimes();
  await page.keyboard.press('Escape');
  await expect.poll(readStart).toBe(first);
  await moveThreeTimes();
  const write = page.waitForRequest(isWrite);
  await button(page, "Don't send").click();
  await (await write).response();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await readStart()).toBe(first + 45);
  // One write for both attempts: the undone moves sent nothing, and the three accepted moves were
  // sent together.
  expect(writes).toHaveLength(1);
});

test('keys that move a repeating event several times ask once, and its series follows all the way', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { page } = await startApplication({ account });
  await page.getByRole('link', { name: 'My Calendar' }).waitFor();
  await page.keyboard.press('Alt+4');
  await getTile(page, 'Swimming lesson').getByText('4:30PM').waitFor();
  const question = page.getByRole('dialog', { name: 'Edit recurring event' });
  await moveDown(button(page, 'Swimming lesson'), 2);
  await button(question, 'Cancel').click();
  await getTile(page, 'Swimming lesson').getByText('4:30PM').waitFor();
  // The old question has to be gone, or the next wait could find it instead of a new one.
  await question.waitFor({ state: 'detached' });

  await moveDown(button(page, 'Swimming lesson'), 2);
  await question.getByRole('radio', { name: 'All events' }).click();
  await button(question, 'Save').click();
  await question.waitFor({ state: 'detached' });
  // Next week's lesson has a time of its own.
  await button(page, 'Forward').click();
  await button(page, 'Forward').click();
  // Two steps of 15 minutes take the series from 4:30 to 5:00, here seen in the lesson two weeks
  // ahead.
  await getTile(page, 'Swimming lesson').getByText('5:00PM').waitFor();
});

test('an event that is drawn with the pointer has the focus once its calendar lists it', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { page } = await startApplication({ account });
  await page.getByRole('link', { name: 'My Calendar' }).waitFor();
  await page.keyboard.press('Alt+4');
  await getTile(page, 'Clay order').waitFor();
  await button(page, 'Forward').click();
  const { x, y } = await getBox(getDay(page, 2));
  await dragMouse(page, [x + 60, y + 14 * HOUR], [x + 60, y + 16 * HOUR]);
  await page.getByRole('textbox', { name: 'Add title' }).fill('Kiln meeting');
  await page.keyboard.press('Enter');
  // The title has to match the tile that contains the focused element, so a focus left on the grid
  // or on another event doesn't pass.
  await page.locator('.MyCalendarItem :focus', { hasText: 'Kiln meeting' }).waitFor();
});
