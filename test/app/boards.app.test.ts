/*
 * Drives two running copies of the application, both connected to one service, and checks that
 * what one user does on a shared board appears for the other. The test is one continuous story:
 * each stage begins with the board that the stage before it left behind, so the stages depend on
 * their order. The helpers wait for a focus or a rendered state before or after they send real
 * keys and mouse moves, which keeps the two pages in step. Mails and page errors are gathered in
 * arrays for the whole run: the newest mail supplies Ben's code, and the errors must still be
 * empty at the end.
 */
import type { Locator, Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import type { Mail } from '../../src/service/mail/Mailbox';
import { startService } from '../../src/service/startService';
import { button, card, chooseInBoardMenu, expectBoard, section } from './boardSteps';
import { startApplication } from './startApplication';
import { createAccount, waitForFocus } from './userSteps';

const BEN = { name: 'Ben Okri', email: 'ben@example.com', password: 'secret-8' };

// The cards of the template "Team management".
const WRITE = 'Write down what each of us works on';
const AGREE = 'Agree on a day for the weekly meeting';
const INVITE = 'Invite the team to this board';
const CREATE = 'Create this board';

const boardLink = (page: Page) => page.getByRole('link', { name: 'Launch' });

/**
 * Returns the label of each enabled control in document order, or its text where it has no
 * `aria-label`. It reads the page once without waiting, so callers poll it after a change that has
 * to travel through the service.
 */
function readEnabledControls(scope: Locator): Promise<(string | null)[]> {
  return scope
    .locator(':is(button, input, [role="button"], [contenteditable]):not(:disabled, [aria-disabled="true"])')
    .evaluateAll((controls) => controls.map((control) => control.ariaLabel ?? control.textContent));
}

/**
 * Clicks nothing: the field has to receive the focus by itself. The text is sent as key presses,
 * so a `\n` at its end presses Enter.
 */
async function typeInto(page: Page, placeholder: string, text: string): Promise<void> {
  await waitForFocus(page, `[placeholder^="${placeholder}"]`);
  await page.keyboard.type(text);
}

/**
 * Leaves the editor open unless the text ends with `\n`, so a caller can stop halfway through a
 * card and type the rest later.
 */
async function startCard(page: Page, sectionName: string, text: string): Promise<void> {
  await button(section(page, sectionName), 'Add Task').click();
  await waitForFocus(page, '[contenteditable="true"]');
  await page.keyboard.type(text);
}

/** Picks up a card and holds it over the end of a section. */
async function holdOver(page: Page, cardName: string, sectionName: string): Promise<void> {
  await card(page, cardName).hover();
  await page.mouse.down();
  const box = await section(page, sectionName).boundingBox();
  if (!box) throw new Error('The section is not rendered');
  // Ends at the horizontal centre, 2 pixels above the lower edge: a section at y 100 with a height
  // of 600 gives y 698. The intermediate steps let the page see a movement instead of a single
  // jump.
  await page.mouse.move(box.x + box.width / 2, box.y + box.height - 2, { steps: 12 });
  // The dragged card has to be rendered inside the target section before the caller goes on. The
  // mouse button stays down, so the caller must release it.
  await section(page, sectionName).locator('.SortableItem--isDragging').waitFor();
}

test('two new users plan together on a board, until one becomes a viewer and is then removed', async () => {
  const mails: Mail[] = [];
  const service = await startService({ onMail: (mail) => mails.push(mail) });
  // Registered right after the start, so the service is closed even if a later step fails.
  onTestFinished(() => service.close());
  const pageErrors: string[] = [];
  const start = async () => {
    const { page } = await startApplication({ environment: { VELMO_SERVICE_URL: service.origin } });
    page.on('pageerror', (error) => pageErrors.push(error.message));
    // The click at (900, 850) further down relies on this size.
    await page.setViewportSize({ width: 1800, height: 900 });
    return page;
  };
  const [ada, ben] = await Promise.all([start(), start()]);

  // Ada creates a workspace and its first board. She invites Ben before he has an account.
  await createAccount(ada);
  await button(ada, 'Try it').click();
  await button(ada, 'Continue').click();
  await typeInto(ada, 'Add a workspace name', 'Engines\n');
  await typeInto(ada, 'Add emails', `${BEN.email} `);
  await button(ada, 'Add to workspace').click();
  await typeInto(ada, 'Add a board name', 'Launch');
  await button(ada.getByRole('listitem').filter({ hasText: BEN.email }), 'Add').click();
  await button(ada, 'Create').click();
  await button(ada.getByRole('article', { name: 'Team management' }).first(), 'Use this template').click();
  await ada.getByRole('dialog').waitFor({ state: 'detached' });
  // The code is looked up in a callback because its mail doesn't exist until Ben signs up. Earlier
  // mails may be in the array too, so the last one counts.
  await createAccount(ben, BEN, async () => mails.at(-1)?.code ?? '');
  await boardLink(ben).click();
  await expectBoard(ben, { 'To do': [WRITE, AGREE], 'In progress': [INVITE], Done: [CREATE] });

  // Ada's section and card reach Ben while he is typing a card of his own.
  await startCard(ben, 'To do', 'Order the ');
  // Ben's card now reads "Order the " and is still being edited. If Ada's changes replaced his
  // editor, the word typed later would be lost and "Order the brass" would never appear.
  await button(ada, 'Add section').click();
  await typeInto(ada, 'Enter section title', 'Parked\n');
  await ada.keyboard.press('Escape');
  await startCard(ada, 'To do', 'Draw the gears\n');
  await ada.keyboard.press('Escape');
  await card(ben, 'Draw the gears').waitFor();
  await ben.keyboard.type('brass\n');
  await ben.keyboard.press('Escape');
  // Ada's card was finished first, so it comes before Ben's on both pages.
  for (const page of [ada, ben]) {
    await expectBoard(page, {
      'To do': [WRITE, AGREE, 'Draw the gears', 'Order the brass'],
      'In progress': [INVITE],
      Done: [CREATE],
      Parked: [],
    });
  }

  // Ben's drop reaches Ada in the middle of her own drag.
  await holdOver(ada, 'Draw the gears', 'In progress');
  // Both mouse buttons are now down. Ben drops first, and Ada releases only after his card has
  // shown up on her page; releasing earlier would not test an update during a drag.
  await holdOver(ben, INVITE, 'Done');
  await ben.mouse.up();
  await button(section(ada, 'Done'), INVITE).waitFor();
  await ada.mouse.up();
  await expectBoard(ben, {
    'To do': [WRITE, AGREE, 'Order the brass'],
    'In progress': ['Draw the gears'],
    Done: [CREATE, INVITE],
    Parked: [],
  });

  // Ada drags two selected cards at once.
  for (const name of [WRITE, AGREE]) await card(ada, name).click({ modifiers: ['Shift'] });
  // Only one of the selected cards is picked up, and the other has to follow it in the same order.
  await holdOver(ada, WRITE, 'Parked');
  await ada.mouse.up();
  const planned = {
    'To do': ['Order the brass'],
    'In progress': ['Draw the gears'],
    Done: [CREATE, INVITE],
    Parked: [WRITE, AGREE],
  };
  await expectBoard(ben, planned);
  await ada.keyboard.press('Escape');

  // Ben's filter affects only his own view.
  await button(ben, 'Filter').click();
  await ben.getByRole('button', { name: /^Tags/ }).click();
  await ben.locator('.DropdownMenuList').getByRole('button', { name: 'Urgent' }).click();
  // Only one card has the tag, but the sections stay, empty.
  await expectBoard(ben, { 'To do': [], 'In progress': [], Done: [], Parked: [WRITE] });
  await expectBoard(ada, planned);
  // Choosing the same tag again takes the filter away. The click after it lands beside the menu to
  // close it.
  await ben.locator('.DropdownMenuList').getByRole('button', { name: 'Urgent' }).click();
  await ben.mouse.click(900, 850);

  // Ben archives a card and Ada restores it.
  await card(ben, 'Order the brass').click({ button: 'right' });
  await button(ben, 'Archive').click();
  await button(ben, 'Yes').click();
  await expectBoard(ada, { ...planned, 'To do': [] });
  await chooseInBoardMenu(ada, 'View archived items');
  await ada.locator('.ArchiveItem', { hasText: 'Order the brass' }).click({ button: 'right' });
  await button(ada, 'Bring back to board').click();
  // The restored card returns to the section it was archived from, so the whole board equals
  // `planned` again.
  await expectBoard(ben, planned);
  await button(ada.getByRole('complementary', { name: 'Archived' }), 'Close').click();

  // As a viewer, Ben can open a card and comment on it, but is offered no way to edit.
  await button(ada, 'Invite board members').click();
  await button(ada, `${BEN.name}: Member`).click();
  await button(ada, 'Viewer').click();
  // Shows that the new role has reached Ben's page. A card menu opened before that could still be
  // the one for members.
  await button(ben, 'Add section').waitFor({ state: 'detached' });
  await button(ada, 'Invite board members').click();
  await expect
    .poll(() => readEnabledControls(section(ben, 'To do')))
    .toEqual(['Order the brass', 'More options', 'Unread']);
  await card(ben, 'Order the brass').click({ button: 'right' });
  await expect
    .poll(() => readEnabledControls(ben.locator('.DropdownMenuList')))
    .toEqual(['Add to My Day', 'Comment', 'Copy link']);
  await button(ben, 'Comment').click();
  const chat = (page: Page) => page.getByRole('complementary', { name: 'Chat & Activity' });
  await chat(ben).getByRole('textbox').click();
  await ben.keyboard.type('Which alloy?');
  await button(chat(ben), 'Send').click();
  // The one text box is the comment's. An editable title or description would raise the count.
  expect(await ben.getByRole('dialog').getByRole('textbox').count()).toBe(1);
  await card(ada, 'Order the brass').click({ button: 'right' });
  await button(ada, 'Comment').click();
  await chat(ada).getByText('Which alloy?').waitFor();
  await button(ada.getByRole('dialog'), 'Dismiss').click();
  await ada.getByRole('dialog').waitFor({ state: 'detached' });

  // Removed while the card is open, Ben is taken away from the board.
  await button(ada, BEN.name).first().hover();
  await button(ada, 'Remove from board').click();
  await button(ada, 'Yes').click();
  // Nothing is clicked on Ben's page from here on: the dialog, the link and the board have to go
  // because of Ada's action alone.
  await ben.getByRole('dialog').waitFor({ state: 'detached' });
  await boardLink(ben).waitFor({ state: 'detached' });
  await ben.getByRole('heading', { name: 'All my tasks' }).waitFor();
  await expectBoard(ada, planned);
  // Checked last, so that it covers both pages through all the stages.
  expect(pageErrors).toEqual([]);
});
