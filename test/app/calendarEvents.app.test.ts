/*
 * Works with events through their form and with accounts through the settings, and compares the
 * result with what the calendar servers hold, not just with what the page shows. The readers ask
 * the service behind the test account directly, while the page helpers open an event, choose the
 * scope of a change and wait for the form to close. Requests can be held, aborted or cut off by
 * closing the service, to test slow loading and being offline. Within a test the steps rely on
 * each other, since an event is later looked up by the name it was given earlier.
 */
import { addDays, lightFormat, startOfDay } from 'date-fns';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { button } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';
import type { TestAccount } from './TestAccount';
import { chooseInSettings } from './userSteps';

stubMiddayTimeZone();

/**
 * Declares only the fields that the helpers use. The objects from the server have more, such as
 * the `conferenceData` that one test compares.
 */
interface GoogleEvent {
  readonly summary: string;
  readonly attendees?: readonly { readonly self?: boolean; readonly responseStatus: string }[];
}

/**
 * Begins at local midnight and ends at the midnight `days` days later, so 3 covers today, tomorrow
 * and the day after.
 */
const getRange = (days: number) => {
  const today = startOfDay(new Date());
  return [today, addDays(today, days)] as const;
};

/** Reads the user's Google events of the next three days from the stand-in for Google. */
async function readGoogleEvents({ device, service }: TestAccount): Promise<GoogleEvent[]> {
  const accounts = (await device.request('GET', '/me/calendar_providers')).body;
  // The page's own token is used, and the account's name serves as the id of its calendar.
  const { accessToken, name } = accounts.find(({ provider }: { provider: string }) => provider === 'google');
  const [timeMin, timeMax] = getRange(3).map((day) => day.toISOString()) as [string, string];
  // `singleEvents` turns a series into its separate events. With the order by start time, index 0
  // of a daily series is today's event and index 1 is tomorrow's.
  const query = new URLSearchParams({ singleEvents: 'true', orderBy: 'startTime', timeMin, timeMax });
  const path = `/outside/google/calendar/v3/calendars/${encodeURIComponent(name)}/events?${query}`;
  const response = await fetch(service.origin + path, {
    headers: { Authorization: `Bearer ${accessToken}` },
  });
  return ((await response.json()) as { items: GoogleEvent[] }).items;
}

/** Reads the names of the weekly swimming lessons from the calendar server, beginning with last week's. */
async function readLessons({ device }: TestAccount): Promise<string[]> {
  const path = '/icloud/nora%40icloud.example/calendars';
  const [calendar] = (await device.request('GET', path)).body;
  // Covers the weekly lessons of last week, today, next week and the week after: days -7, 0, 7 and
  // 14.
  const [start, end] = [-7, 15].map((day) => lightFormat(addDays(new Date(), day), 'yyyy-MM-dd'));
  const events = (await device.request('GET', `${path}/${calendar.id}/events?start=${start}&end=${end}`))
    .body;
  // Lessons are recognised by their start time, because the test changes their names. Sorting puts
  // last week's first, whatever order the server answers in.
  return events
    .filter(({ start: { dt } }: { start: { dt: string } }) => /T(16|17):30/.test(dt))
    .toSorted((a: { start: { dt: string } }, b: { start: { dt: string } }) =>
      a.start.dt < b.start.dt ? -1 : 1,
    )
    .map(({ summary }: { summary: string }) => summary);
}

const form = (page: Page) => page.locator('.ExternalFlow');
const title = (page: Page) => form(page).getByRole('textbox', { name: 'Add title' });
/**
 * A save that fails leaves the form open, so its disappearance is the sign of success.
 */
const waitUntilSaved = (page: Page) => form(page).waitFor({ state: 'detached' });

/** Holds the page's requests for `url` until the returned function is called. */
async function holdRequests(page: Page, url: string): Promise<() => void> {
  let release = () => {};
  const isReleased = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Requests that arrive before the release wait together. Later ones pass at once, because the
  // promise stays resolved. The route has to be in place before the page sends anything, so
  // callers await this function first.
  await page.route(url, (route) => isReleased.then(() => route.continue()));
  return release;
}

async function openToday(page: Page, name: string): Promise<void> {
  // Expects the page My Day, where today's events are list items.
  await page.getByRole('listitem').getByRole('button', { name }).click();
  // The rule of a series arrives after the event.
  await form(page)
    .getByRole('button', { name: /^Repeat|Does not repeat/ })
    .waitFor();
}

async function chooseScope(page: Page, scope: string): Promise<void> {
  await page.getByRole('radio', { name: scope, exact: true }).check();
  // The event's form is a dialog too, with a Save button of its own. The question about the scope
  // opens after it and is therefore the last one.
  await button(page.getByRole('dialog').last(), 'Save').click();
}

test('a repeating event with a guest and a meeting is created, changed, answered and deleted', async () => {
  const account = await createTestAccount({ seed: 'demo', lastView: 'myday' });
  const { page } = await startApplication({ account });
  // Filters by the word that both names of the event share, so that today's event is still found
  // after it is renamed.
  const readFirings = async () =>
    (await readGoogleEvents(account)).filter(({ summary }) => summary.includes('firing'));
  const readNames = async () => (await readFirings()).map(({ summary }) => summary);

  // The form opens before the accounts and their calendars have loaded.
  const releaseAccounts = await holdRequests(page, '**/me/calendar_providers');
  const releaseCalendars = await holdRequests(page, '**/users/me/calendarList*');
  // Loads the page again with both routes installed, so that neither answer has arrived when the
  // form opens.
  await page.reload();
  await page.getByRole('link', { name: 'My Calendar' }).click();
  await button(page, 'Create').click();
  await page.getByRole('textbox', { name: 'Add title' }).pressSequentially('Raku ');
  releaseAccounts();
  // The second half of the title is typed without another click. Both the focus and the text have
  // to survive the arrival of the accounts.
  await title(page).and(page.locator(':focus')).waitFor();
  await page.keyboard.type('firing');
  await button(form(page), 'Does not repeat').click();
  await button(page, 'Repeat daily').click();
  await button(form(page), 'Add invitees').click();
  await page.keyboard.type('guest@example.com\n');
  await page.keyboard.press('Escape');
  // The guest was added while the calendars were still unknown. Only now are they let in, and the
  // meeting follows from them.
  await button(form(page), 'Select calendar').waitFor();
  releaseCalendars();
  await button(form(page), 'Google Meet').waitFor();
  await button(form(page), 'Save').click();
  await button(page, 'Send').click();
  await waitUntilSaved(page);
  // One event for each of the three days in the range that is read.
  expect(await readNames()).toEqual(['Raku firing', 'Raku firing', 'Raku firing']);
  // An array has to match in length, so there are exactly two attendees, while other fields of the
  // objects are ignored.
  expect((await readFirings())[0]).toMatchObject({
    attendees: [{ self: true }, { email: 'guest@example.com' }],
    conferenceData: { entryPoints: [{ entryPointType: 'video' }] },
  });

  await page.getByRole('link', { name: 'My Day' }).click();
  await openToday(page, 'Raku firing');
  await title(page).fill('Glaze firing');
  await page.keyboard.press('Enter');
  await chooseScope(page, 'This event');
  await button(page, 'Send').click();
  await waitUntilSaved(page);
  // Only today's event has the new name, so the scope was respected.
  expect(await readNames()).toEqual(['Glaze firing', 'Raku firing', 'Raku firing']);

  await openToday(page, 'Glaze firing');
  // The user counts as a guest as well: one has accepted, and the invited address has yet to
  // answer.
  await form(page).getByText('2 guests: 1 yes, 1 waiting').waitFor();
  await button(form(page), 'No').click();
  await form(page).getByText('2 guests: 1 waiting').waitFor();
  // A response applies to the whole series, which no longer includes today's event.
  const readAnswer = async () =>
    (await readFirings())[1]?.attendees?.find(({ self }) => self)?.responseStatus;
  // Index 1 is tomorrow's event, which still belongs to the series. The answer is sent in the
  // background, hence the poll.
  await expect.poll(readAnswer).toBe('declined');

  await button(page.getByRole('dialog'), 'More options').click();
  await button(page, 'Delete event').click();
  await chooseScope(page, 'All events');
  await button(page, 'Send').click();
  // Today's renamed event has to go as well, although it was changed separately from the series.
  await expect.poll(readNames).toEqual([]);

  // The calendar server keeps the lessons before today's.
  await openToday(page, 'Swimming lesson');
  await title(page).fill('Diving lesson');
  await page.keyboard.press('Enter');
  await chooseScope(page, 'This and following events');
  await waitUntilSaved(page);
  // The first is last week's lesson with its old name, the second is today's with the new one: the
  // series was split at today.
  expect((await readLessons(account)).slice(0, 2)).toEqual(['Swimming lesson', 'Diving lesson']);

  await openToday(page, 'Diving lesson');
  await title(page).fill('Written while offline');
  // From here on the service answers nothing. The form was opened and filled in before, so only
  // the save is affected.
  await account.service.close();
  await page.keyboard.press('Enter');
  const scope = page.getByRole('radio', { name: 'This event', exact: true });
  await scope.waitFor();
  // Without a key in between, a second Enter would count as a double press of the first.
  await page.keyboard.press('Tab');
  await scope.press('Enter');
  await page.getByText('You’re offline. Try again when you’re back online').waitFor();
  // The failed save must not cost the user the text.
  expect(await title(page).inputValue()).toBe('Written while offline');
  // The next attempt needs only another Enter.
  await expect.poll(() => title(page).evaluate((field) => field === document.activeElement)).toBe(true);
});

test('an event takes text only in its fields, and asks before a move to another calendar discards it', async () => {
  const account = await createTestAccount({ seed: 'demo', lastView: 'myday' });
  const { page } = await startApplication({ account });
  const readNames = async () => (await readGoogleEvents(account)).map(({ summary }) => summary);
  const name = 'Our bowls in the gallery window';
  const move = async () => {
    await button(page.getByRole('dialog'), 'More options').click();
    await button(page, 'Move to calendar').click();
    await button(page, 'nora@google.example').click();
  };
  await openToday(page, name);
  // No field has been chosen since the event was opened, so these keys must not change its title.
  await page.keyboard.type('Clay order');
  expect(await title(page).inputValue()).toBe(name);

  await title(page).fill('Our plates');
  await move();
  // Found by its name, because the event's form is a dialog at the same time.
  const question = page.getByRole('dialog', { name: 'Are you sure?' });
  await button(question, 'Cancel').click();
  await question.waitFor({ state: 'detached' });
  expect(await title(page).inputValue()).toBe('Our plates');
  // After Cancel the edited text is still in the form, and the event hasn't reached the other
  // calendar.
  expect(await readNames()).not.toContain(name);

  await move();
  await button(question, 'Yes').click();
  await waitUntilSaved(page);
  // The event arrives with its original name: the unsaved "Our plates" was discarded by the move.
  await expect.poll(readNames).toContain(name);
});

test('an event that goes to a hidden calendar shows it again, and offline the user learns why it is not saved', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { page } = await startApplication({ account });
  await page.getByRole('link', { name: 'My Calendar' }).waitFor();
  await page.keyboard.press('Alt+4');
  const holiday = page.locator('.MyCalendarItem', { hasText: 'Our bowls in the gallery window' }).first();
  await holiday.waitFor();
  await button(page.locator('.MyCalendarToolbar'), 'More options').click();
  await button(page, 'Visible calendars').click();
  await page.getByText('Exhibitions').click();
  // The tile disappears once its calendar is hidden, which shows that the change took effect
  // before the menus are closed.
  await holiday.waitFor({ state: 'detached' });
  const options = button(page, 'Visible calendars');
  await page.keyboard.press('Escape');
  // The first Escape closes only the inner menu. The second has to wait for that, or both could
  // reach the same menu. The attribute may be missing as well as false, so anything but "true" is
  // accepted.
  await expect.poll(() => options.getAttribute('aria-expanded')).not.toBe('true');
  await page.keyboard.press('Escape');
  await options.waitFor({ state: 'detached' });

  await page.keyboard.press('Alt+e');
  await title(page).fill('Vernissage');
  await button(form(page), 'nora@google.example').click();
  await button(page, 'Exhibitions').click();
  // Aborts only requests to the Google calendar paths, while the rest of the service stays
  // available.
  await page.route('**/calendar/v3/**', (route) => route.abort());
  await button(form(page), 'Save').click();
  await page.getByText('You’re offline. Try again when you’re back online').waitFor();
  await page.unroute('**/calendar/v3/**');
  // The same form is saved again without new input, so it must have kept its values after the
  // failure.
  await button(form(page), 'Save').click();
  await page.locator('.MyCalendarItem', { hasText: 'Vernissage' }).waitFor();
  // An event that was in the calendar before is back as well: the whole calendar is visible, not
  // just the new event.
  await holiday.waitFor();
});

test('connecting and disconnecting an account leave the others and their events in place', async () => {
  const account = await createTestAccount({ seed: 'demo', lastView: 'myday' });
  const { page } = await startApplication({ account });
  const event = page.getByRole('listitem').getByRole('button', { name: 'Swimming lesson' });
  await event.waitFor();
  await chooseInSettings(page, 'Calendars');
  const menu = page.locator('.SettingsMenu');
  // Nobody signs in in the browser.
  await menu.getByRole('button', { name: 'Connect: Microsoft Outlook' }).click();
  await menu.getByRole('img', { name: 'Loading' }).waitFor();
  await menu.getByRole('button', { name: 'Connect: Google', exact: true }).click();
  // Just one account is shown as being connected, although both were started.
  await expect.poll(() => menu.getByRole('img', { name: 'Loading' }).count()).toBe(1);
  expect(await event.count()).toBe(1);

  const removed = menu.getByRole('button', { name: 'Disconnect: nora@google.example' });
  // Two quick clicks at the same place must disconnect one account only. The list may move up
  // after the first, which would put another account's button under the pointer.
  await removed.dblclick({ delay: 50 });
  await removed.waitFor({ state: 'detached' });
  // Two accounts are left to disconnect, so no other was removed along with the first.
  expect(await menu.getByRole('button', { name: /^Disconnect/ }).count()).toBe(2);
});

test('an iCloud account is connected after a wrong password, which no log contains', async () => {
  // Created without the demo data that the other tests here begin with, so a calendar has to be
  // connected first.
  const account = await createTestAccount({ lastView: 'myday' });
  const application = await startApplication({ account });
  const { page } = application;
  await page.getByRole('link', { name: 'My Calendar' }).click();
  await button(page.getByRole('dialog'), 'Connect iCloud Calendar').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox', { name: 'Apple ID' }).fill('anna@icloud.example');
  const password = dialog.getByPlaceholder('xxxx-xxxx-xxxx-xxxx');
  await password.fill('wrong-secret');
  await page.keyboard.press('Enter');
  await dialog.getByText('The password of a sample account is "sample"').waitFor();
  await page.getByText('Could not add your calendar').waitFor({ state: 'detached' });
  // The accounts have been read again.
  await button(page, 'Connect calendar').waitFor();
  expect(await button(page, 'Connect Google Calendar').count()).toBe(0);

  // There is no click in between: the focus has to be in the password field still, so that the new
  // password replaces the wrong one.
  await page.keyboard.press('Control+A');
  await page.keyboard.type('sample');
  await page.keyboard.press('Enter');
  await dialog.waitFor({ state: 'detached' });
  await page.getByRole('link', { name: 'My Day' }).click();
  // The dialog's closing alone doesn't show that events can be read, so this waits for one from
  // the new account.
  await page.getByRole('listitem').getByRole('button', { name: 'Swimming lesson' }).waitFor();
  await chooseInSettings(page, 'Calendars');
  await page.getByText('anna@icloud.example').waitFor();
  // Read at the very end, so that the log covers both attempts and everything that followed.
  expect(application.readLog()).not.toContain('wrong-secret');
});
