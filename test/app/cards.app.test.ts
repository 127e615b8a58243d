/*
 * Drives two running copies of the app, one for Anna and one for Ben, against the same service,
 * and checks that what one of them does to a card reaches the other. createTeam seeds the shared
 * boards through the device API, and the rest happens in one long test whose steps build on each
 * other: the card is filled in, discussed, repeated, moved to another board and at last edited
 * from both sides. The helpers take a page, so each step says in whose window it happens. Errors
 * thrown in a page are gathered along the way and must come to an empty list at the end.
 */
import type { Locator, Page } from 'playwright';
import { expect, test } from 'vitest';
import { CardStatus } from '../../src/service/kinds/enums';
import type { RecordData } from '../../src/service/kinds/RecordKind';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { button, card, expectBoard, section } from './boardSteps';
import { createDataFolder, createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';
import { TestAccount } from './TestAccount';
import { waitForFocus } from './userSteps';

/**
 * A day in milliseconds. Dividing the difference of two due times by it gives 7 for cards that are
 * a week apart.
 */
const DAY = 86_400_000;

stubMiddayTimeZone();

const pane = (page: Page) => page.locator('.CardEditPane');
/**
 * Without exact, Playwright would also accept a longer name that contains this one.
 */
const field = (page: Page, name: string) => pane(page).getByRole('textbox', { name, exact: true });
const chat = (page: Page) => page.getByRole('complementary', { name: 'Chat & Activity' });
/**
 * With several dialogs open, this is the one that comes last in the document.
 */
const topDialog = (page: Page) => page.getByRole('dialog').last();
const openBoard = (page: Page, name: string) =>
  page.getByRole('navigation').getByRole('link', { name }).click();

/** Anna and Ben share the boards "Studio", which has the card "Glaze", and "Shop". */
async function createTeam(): Promise<[TestAccount, TestAccount]> {
  const anna = await createTestAccount();
  const { device, service } = anna;
  const email = 'ben@example.com';
  // Ben signs in at the origin of Anna's service, so that both accounts live on one server and can
  // share boards.
  const ben = new TestAccount(service, email, await TestDevice.signIn(service.origin, email));
  await ben.device.request('PUT', '/me', { webConfig: { defaultViewLastViewed: 'allmytasks' } });
  await device.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await device.post('/me/spaces/members/add', {
    spaceId: 'team',
    members: [{ memberEmail: email, permission: 'MEMBER' }],
  });
  const members = [{ memberPuid: ben.device.userId, permission: 'MEMBER' }];
  for (const name of ['Studio', 'Shop']) {
    // The ids are the names in lower case, "studio" and "shop", and the sections pushed below
    // refer to them.
    await device.post('/me/boards/create', { id: name.toLowerCase(), spaceId: 'team', name, members });
  }
  // The records are linked by id: the card names the section "open", which names the board
  // "studio". Shop gets an empty section, so a card found there later can only have been moved.
  await device.push({
    section: [
      { id: 'open', boardId: 'studio', name: 'Open', position: '8000' },
      { id: 'window', boardId: 'shop', name: 'Window', position: '8000' },
    ],
    tag: ['Kiln', 'Urgent'].map((name) => ({ id: name, boardId: 'studio', name, color: '#0da5f3' })),
    card: [{ id: 'glaze', sectionId: 'open', name: 'Glaze', position: '8000' }],
  });
  return [anna, ben];
}

async function closeDialog(page: Page, dialog: Locator): Promise<void> {
  // Escape goes to whatever has the focus, so the dialog passed in must be the one that reacts to
  // it. The wait keeps the next step from acting while it is still closing.
  await page.keyboard.press('Escape');
  await dialog.waitFor({ state: 'detached' });
}

async function addChecklist(page: Page, items: string[]): Promise<void> {
  await button(pane(page), 'Add').click();
  await button(page.locator('.DropdownMenuList'), 'Checklist').click();
  // The keyboard types into the focused element, so the first letters would go astray if the new
  // field did not have the focus yet.
  await waitForFocus(page, ':is(input, textarea)[aria-label="Add new checklist item"]');
  // For Weigh and Sieve this types Weigh, Enter, Sieve, Enter, Enter. The last Enter has no text
  // before it and adds no item: expectContent later finds exactly these two.
  await page.keyboard.type(`${items.join('\n')}\n\n`);
}

/** A headless browser has no system clipboard to take a picture from. */
function pastePicture(page: Page): Promise<void> {
  return page.evaluate(async () => {
    // The picture is made inside the page, as a filled rectangle of 40 by 30 pixels. convertToBlob
    // encodes it as PNG unless told otherwise, which fits the type given to the file.
    const canvas = new OffscreenCanvas(40, 30);
    canvas.getContext('2d')?.fillRect(0, 0, 40, 30);
    const clipboardData = new DataTransfer();
    clipboardData.items.add(new File([await canvas.convertToBlob()], 'tile.png', { type: 'image/png' }));
    // The event starts at the focused element and bubbles up to handlers on its ancestors, so what
    // has the focus decides where the picture goes.
    document.activeElement?.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true }));
  });
}

/** Waits until the open card shows both checklists, the loaded picture and both comments. */
async function expectContent(page: Page): Promise<void> {
  // Gives one array of labels for each checklist, so the comparison covers the grouping and the
  // order as well as the names.
  const readChecklists = () =>
    pane(page)
      .locator('.CheckList')
      .evaluateAll((lists) =>
        lists.map((list) => [...list.querySelectorAll('[role="checkbox"]')].map((box) => box.ariaLabel)),
      );
  await expect.poll(readChecklists).toEqual([['Weigh', 'Sieve'], ['Dip']]);
  const picture = pane(page).locator('.CardExtraContent__attachments img');
  // naturalWidth stays 0 until the image has loaded, so the poll below proves that the picture
  // itself arrived and not just its element. Scrolling first also covers an image that loads only
  // when it comes into view.
  await picture.scrollIntoViewIfNeeded();
  await expect
    .poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth))
    .toBeGreaterThan(0);
  await chat(page).getByText('is it too thin?').waitFor();
  await chat(page).getByText('Add more ash').waitFor();
}

async function completeOpenCard(page: Page): Promise<void> {
  await button(pane(page), 'Mark as complete').click();
  // The card has open checklist items, so this must be confirmed.
  await button(page, 'Yes').click();
  // The test completes a card twice, so the first confirmation must be gone before the second call
  // looks for the same button.
  await button(page, 'Yes').waitFor({ state: 'detached' });
}

/** Stops the page's timers. The clock can only be stopped at a time that is still ahead of it. */
function stopClock(page: Page): Promise<void> {
  // The minute is a margin for the time the call itself takes. The page jumps ahead to that
  // moment, so timers due before it still fire. Call this before the typing whose timers are to be
  // held back, not after it.
  return page.clock.pauseAt(Date.now() + 60_000);
}

async function openNotifications(page: Page): Promise<Locator> {
  // The button is looked up by the name it has while something is unread, so this also waits for a
  // notification to arrive.
  await button(page, 'Notifications, some unread').click();
  return page.getByRole('dialog', { name: 'Notifications' });
}

test('two members fill in, discuss, repeat and move a card, and then write in it at the same time', async () => {
  const [annaAccount, benAccount] = await createTeam();
  const pageErrors: string[] = [];
  // Passing a folder lets a later start continue with the data of an earlier one. Without it, each
  // start gets a folder of its own.
  const start = async (account: TestAccount, dataFolder = createDataFolder()) => {
    const { page, stop } = await startApplication({ account, dataFolder });
    page.on('pageerror', (error) => pageErrors.push(error.message));
    await page.setViewportSize({ width: 1400, height: 900 });
    await openBoard(page, 'Studio');
    return { page, stop };
  };
  const annaFolder = createDataFolder();
  const [{ page: anna, stop: quitAnna }, { page: ben }] = await Promise.all([
    start(annaAccount, annaFolder),
    start(benAccount),
  ]);

  // Anna fills in the card. Its dates are in the next month, so that the reminder lies ahead on any day.
  await card(anna, 'Glaze').click();
  const datePicker = anna.locator('.CardDueDate');
  // The suffix leaves year and month open, so 18 means the 18th of the month on show. A day in
  // mid-month cannot occur twice there, as the first or last days could if the neighbouring weeks
  // were filled up.
  const pickDay = (day: number) => datePicker.locator(`[data-day$="-${day}"]`).click();
  await button(pane(anna), 'Due date').click();
  await button(datePicker, 'Forward').click();
  await pickDay(18);
  await button(datePicker, 'Start date').click();
  await pickDay(16);
  await button(datePicker, 'Add a reminder').click();
  await button(anna, 'On due date at 9AM').click();
  await anna.getByRole('dialog', { name: 'Reminder' }).waitFor({ state: 'detached' });
  await closeDialog(anna, datePicker);

  for (const [opener, names] of [
    ['Tags', ['Kiln', 'Urgent']],
    ['Assign', ['anna', 'ben']],
  ] as const) {
    await pane(anna).getByRole('button', { name: opener }).click();
    for (const name of names) await topDialog(anna).getByRole('checkbox', { name }).click();
    await button(anna, 'Save').click();
    // The next round opens a dialog with a Save button too, so this one has to be gone first.
    await button(anna, 'Save').waitFor({ state: 'detached' });
  }
  await addChecklist(anna, ['Weigh', 'Sieve']);
  await addChecklist(anna, ['Dip']);
  await pastePicture(anna);
  await button(pane(anna), 'tile.png').waitFor();

  await button(pane(anna), 'Chat & Activity').click();
  await chat(anna).getByRole('textbox').click();
  await anna.keyboard.type('@be');
  await anna.getByRole('option', { name: 'ben', selected: true }).waitFor();
  await anna.keyboard.type('\nis it too thin?\n');

  // Ben sees the unread mark, answers from the notification centre, and finds the card among his own.
  await button(ben.getByRole('main'), '1 unread mention').waitFor();
  // Anna's reminder is only for herself.
  expect(await section(ben, 'Open').getByRole('img', { name: 'Reminder' }).count()).toBe(0);
  const center = await openNotifications(ben);
  const mention = center.getByRole('listitem').filter({ hasText: 'is it too thin?' });
  await button(mention, 'Add a comment...').click();
  await mention.getByRole('textbox').click();
  await ben.keyboard.type('Add more ash\n');
  await mention.getByRole('textbox').waitFor({ state: 'detached' });
  await closeDialog(ben, center);
  // Anna's card has stayed open since she wrote, so this checks that Ben's answer appears in it
  // without reopening.
  await expectContent(anna);

  await ben.getByRole('link', { name: 'All my tasks' }).click();
  await ben.getByRole('heading', { name: 'All my tasks' }).waitFor();
  await ben.getByRole('radio', { name: 'Team' }).click();
  // The 18th of the next month is at least 18 days away, whatever today is, so the card is always
  // under Upcoming.
  await button(section(ben, 'Upcoming'), 'Glaze').click();
  // The chat of a card with unread comments is open. Whoever has answered them has read them.
  await button(pane(ben), 'Chat & Activity').click();
  await expectContent(ben);
  // From the 16th to the 18th, with both days counted.
  await button(pane(ben), '3 days').waitFor();
  await button(pane(ben), 'Tags Kiln Urgent').waitFor();
  await button(pane(ben), 'Assign anna ben').waitFor();
  await closeDialog(ben, pane(ben));
  await openBoard(ben, 'Studio');

  // Checking the repeating card creates a next card, a week later. Unchecking it takes that back.
  await pane(anna)
    .getByRole('button', { name: /^Due date/ })
    .click();
  await button(datePicker, 'Recurring').click();
  await anna.getByRole('checkbox', { name: 'Weekly' }).click();
  // Switches the trigger from the due time to the completion, so that checking the card is enough
  // and no date has to pass.
  await button(anna, 'the time is due').click();
  await anna.getByRole('button', { name: /^New task is created when/ }).click();
  await button(anna, 'Task is marked as complete').click();
  await button(anna, 'Set').click();
  await datePicker.getByText(/^Repeat weekly/).waitFor();
  await anna.getByText(/^New task is created when/).waitFor({ state: 'detached' });
  await closeDialog(anna, datePicker);
  await completeOpenCard(anna);
  await expectBoard(ben, { Open: ['Glaze', 'Glaze'] });
  // Only one of the two cards named Glaze is checked, so this finds it whatever their order. Ben
  // undoes here what Anna did in her window.
  await ben.getByRole('main').getByRole('checkbox', { checked: true }).click();
  await expectBoard(ben, { Open: ['Glaze'] });
  await completeOpenCard(anna);
  // Once Ben's window shows the change, the server has it, so the pull below does not come too
  // early.
  await ben.getByRole('main').getByRole('checkbox', { checked: true }).waitFor();
  const { device } = annaAccount;
  await device.pull();
  // A missing date becomes the string "undefined" and parses to NaN, which fails the comparison
  // below instead of passing for 0 days.
  const getDueTime = (stored?: RecordData) => Date.parse(String(stored?.dueDate));
  // The card that was taken back may still be stored with another status, so only active ones
  // count.
  const active = device.all('card').filter(({ status }) => status === CardStatus.ACTIVE);
  const cards = active.map((stored) => ({
    daysLater: (getDueTime(stored) - getDueTime(device.get('card', 'glaze'))) / DAY,
    isChecked: stored.isChecked,
    repeats: !!stored.recurrence,
  }));
  // The completed card keeps its date but no longer repeats. The recurrence has passed to the new
  // card, which is due 7 days later.
  expect(cards).toEqual([
    { daysLater: 0, isChecked: true, repeats: false },
    { daysLater: 7, isChecked: false, repeats: true },
  ]);

  // The card takes its content along to the other board.
  await button(pane(anna), 'Section Open').click();
  for (const name of ['Move to', 'Shop', 'Window', 'Confirm']) await button(anna, name).click();
  await pane(anna).waitFor({ state: 'detached' });
  await openBoard(anna, 'Shop');
  await expectBoard(anna, { Window: ['Glaze'] });
  await card(anna, 'Glaze').click();
  // Of the two cards only the one open in Anna's window has moved, so the other stays behind in
  // Studio.
  await expectBoard(ben, { Open: ['Glaze'] });
  await openBoard(ben, 'Shop');
  await expectBoard(ben, { Window: ['Glaze'] });
  // expectContent also looks for the comments, so the card is opened by way of its Comment entry,
  // which brings up the chat.
  await card(ben, 'Glaze').click({ button: 'right' });
  await button(ben, 'Comment').click();
  await expectContent(ben);

  // Each receives the other's edit in the middle of their own text.
  await field(anna, 'Title').fill('Ash aze');
  // Puts the caret before "aze", so that typing "gl" later gives "Ash glaze". If Ben's incoming
  // edit moved the caret to the end, the result would be "Ash azegl".
  for (const _ of 'aze') await anna.keyboard.press('ArrowLeft');
  await field(ben, 'Note').fill('Two ts');
  // In the same way, "coa" typed before "ts" turns "Two ts" into "Two coats".
  for (const _ of 'ts') await ben.keyboard.press('ArrowLeft');
  await expect.poll(() => field(anna, 'Note').inputValue()).toBe('Two ts');
  await expect.poll(() => field(ben, 'Title').inputValue()).toBe('Ash aze');
  await Promise.all([anna.keyboard.type('gl'), ben.keyboard.type('coa')]);
  for (const page of [anna, ben]) {
    await expect.poll(() => field(page, 'Title').inputValue()).toBe('Ash glaze');
    await expect.poll(() => field(page, 'Note').inputValue()).toBe('Two coats');
  }

  // Anna's note arrives while Ben's is still unsaved. His stopped clock keeps the pause in typing from ending.
  await stopClock(ben);
  // The caret still stands after "coa", so "Two coa" and "ts" become "Two coarse coats".
  await ben.keyboard.type('rse coa');
  await field(anna, 'Note').fill('One coat');
  // The title is changed after the note and Ben is not editing it, so it serves as the sign that
  // Anna's edits are reaching him while his own note must stay untouched.
  await field(anna, 'Title').fill('Oak ash glaze');
  await expect.poll(() => field(ben, 'Title').inputValue()).toBe('Oak ash glaze');
  expect(await field(ben, 'Note').inputValue()).toBe('Two coarse coats');
  // With the timers running again Ben's note is sent and loses to Anna's. His text is not dropped
  // but comes back in a notification.
  await ben.clock.resume();
  await expect.poll(() => field(ben, 'Note').inputValue()).toBe('One coat');
  await closeDialog(ben, pane(ben));
  const refusal = (await openNotifications(ben)).getByRole('listitem').filter({ hasText: 'was not kept' });
  await refusal.getByText('Two coarse coats').waitFor();
  // A locator is looked up anew at each use, so the one from the first opening also finds the
  // dialog that is open now.
  await closeDialog(ben, center);

  // Quitting in mid-word saves the text.
  await card(ben, 'Oak ash glaze').click();
  await field(anna, 'Note').click();
  // With the clock stopped, no pause in typing can trigger the save, which leaves quitting as the
  // only occasion for it.
  await stopClock(anna);
  await field(anna, 'Note').fill('Fire on Fri');
  await quitAnna();
  // Starting again on the same folder lets text that was kept there at quitting still reach the
  // server, and from there Ben's open card.
  await start(annaAccount, annaFolder);
  await expect.poll(() => field(ben, 'Note').inputValue()).toBe('Fire on Fri');
  expect(pageErrors).toEqual([]);
});
