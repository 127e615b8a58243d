/*
 * Runs the settings menu in a real browser as part of the whole application, with a fake desktop
 * process and a mocked `fetch` to answer it. `openTab` renders the application, opens the menu
 * through the profile button and clicks its way to a tab. A test then sets how the fakes answer,
 * acts by keyboard or pointer, and checks what is shown, focused, stored or sent. An answer has to
 * be set before the action that asks for it. The shared locators search anew at each use, so they
 * stay valid across tabs and tests.
 */
import { act } from '@testing-library/react';
import axe from 'axe-core';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { rejectWith } from '../../../../test/pages/FakeDesktop';
import { renderApplication, waitForAnimations } from '../../../../test/pages/renderApplication';
import { SESSION_END_REASON_LS_KEY } from '../../../model/config/storageKeys';
import { AuthStatusCode } from '../../../model/enums/AuthStatusCode';
import { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { UserSettingsRecordDateFormat } from '../../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../../model/enums/UserSettingsRecordTimeFormat';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';

/**
 * Household starts as the default list, so that a test can see it lose that role to Allotment.
 * Groceries is the list that must not be offered as a default.
 */
const RECORDS = {
  category: [
    { id: 'house', name: 'Household', position: '8000', isDefault: true },
    { id: 'garden', name: 'Allotment', position: '9000' },
    { id: 'shop', name: 'Groceries', position: 'a000', isGroceryList: true },
  ],
  task: [{ id: 'seeds', title: 'Buy seeds', categoryId: 'garden' }],
};

const menu = page.getByRole('dialog', { name: 'Settings' });
/**
 * Limited to the sidebar, because the main tab of the menu has a button named "Ada" too.
 */
const user = page.getByRole('complementary').getByRole('button', { name: 'Ada', exact: true });
/**
 * Also finds the back button, which bears the title of the open tab. Clicking `row('Zoom')` inside
 * the Zoom tab therefore goes back.
 */
const row = (name: string) => menu.getByRole('button', { name, exact: true });

/**
 * Each name has to be a button of the tab that the previous one opened: 'Profile', 'Delete
 * account' goes two levels deep. Without names, the main tab stays open.
 */
async function openTab(...path: string[]) {
  const application = await renderApplication(RECORDS);
  await user.click();
  for (const name of path) await row(name).click();
  return application;
}

async function findViolations(): Promise<string[]> {
  // Colours that are still fading could be reported for too little contrast.
  await waitForAnimations();
  const { violations } = await axe.run([menu.element(), 'aside'], {
    rules: { 'heading-order': { enabled: true } },
    runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'],
  });
  return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
}

test('the dark theme can be selected by keyboard, and Escape returns the focus to the profile button', async () => {
  await renderApplication(RECORDS);
  await userEvent.keyboard('{Tab}');
  await expect.element(user).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  await expect.element(menu).toHaveFocus();
  expect(await findViolations()).toEqual([]);
  await userEvent.keyboard('{Tab}');
  await expect.element(menu.getByLabelText('Change your profile picture')).toHaveFocus();
  await userEvent.keyboard('{Tab}');
  await expect.element(row('Ada')).toHaveFocus();
  await userEvent.keyboard('{ArrowDown}');
  await expect.element(row('Profile')).toHaveFocus();
  // Moves the focus directly instead of pressing an arrow key for each row in between.
  row('Theme').element().focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(row('Profile')).not.toBeInTheDocument();
  const handleFade = vi.fn();
  // `transitionrun` bubbles, so this also notices a fade of any element inside the sidebar.
  page.getByRole('complementary').element().addEventListener('transitionrun', handleFade);
  await userEvent.keyboard('{Tab}{Tab}{ArrowDown}{ArrowDown}');
  await expect.element(menu.getByRole('radio', { name: 'Dark' })).toBeChecked();
  expect(document.documentElement).toHaveClass('u-velmo-dark-theme');
  expect(await findViolations()).toEqual([]);
  // All colours change at once.
  expect(handleFade).not.toHaveBeenCalled();

  await userEvent.keyboard('{Escape}');
  await expect.element(menu).not.toBeInTheDocument();
  await expect.element(user).toHaveFocus();
});

test('the arrow keys still move the caret in a dialog that the main tab opens', async () => {
  await openTab('Ada');
  const name = page.getByRole('textbox', { name: 'First & Last Name' });
  await expect.element(name).toHaveFocus();
  // ArrowUp takes the caret to the start of a single-line field, so the "x" lands before the name.
  // If the menu handled the key instead, the result would be "Adax".
  await userEvent.keyboard('{End}{ArrowUp}x');
  await expect.element(name).toHaveValue('xAda');
});

test('the menu closes when Tab moves the focus out of it', async () => {
  await openTab('Support');
  await expect.element(row('Profile')).not.toBeInTheDocument();
  // Works only while this link is the last element of the tab that Tab can reach. With another one
  // after it, the focus would stay inside the menu.
  menu.getByRole('link', { name: 'Suggest a feature' }).element().focus();
  await userEvent.keyboard('{Tab}');
  await expect.element(menu).not.toBeInTheDocument();
});

test('each tab opens at its top, and going back returns to the row that opened it', async () => {
  await openTab();
  const body = menu.element().querySelector('.CardMenu__body') as Element;
  // Focusing a row near the end scrolls it into view, which gives an offset above zero to return
  // to.
  row('About').element().focus();
  const offset = body.scrollTop;
  expect(offset).toBeGreaterThan(0);
  // The offset was read before this, so the last check also needs this row to be in view already.
  // Otherwise focusing it would scroll the menu again.
  row('Language').element().focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(row('Profile')).not.toBeInTheDocument();
  expect(body.scrollTop).toBe(0);
  await userEvent.keyboard('{Tab}{Enter}');
  // The tab that slides out may still have its back button, which is also named "Language", hence
  // `first()`.
  await expect.element(row('Language').first()).toHaveFocus();
  expect(body.scrollTop).toBe(offset);
});

test('Zoom and the list of Zaps say that the user is offline', async () => {
  const { fetch } = await openTab('Integrations');
  // `fetch` rejects with a TypeError when the network fails. An answer with an error status would
  // resolve instead and not count as offline.
  fetch.mockRejectedValue(new TypeError('Failed to fetch'));
  await row('Zoom').click();
  await expect.element(menu.getByText(/offline/)).toBeVisible();
  await expect.element(row('Connect')).not.toBeInTheDocument();
  await row('Zoom').first().click();
  await row('Zapier (+6000 apps)').click();
  await row('For personal use').click();
  await expect
    .element(page.getByRole('dialog', { name: 'Available Zaps' }).getByText(/offline/))
    .toBeVisible();
});

test.each([
  ['Zoom', ['Integrations', 'Zoom'], [{ provider: 'zoom', name: 'ada@example.com' }], 'Disconnect'],
  ['Zoom without an account', ['Integrations', 'Zoom'], [], 'Connect'],
  [
    'External Suggestions',
    ['My Day', 'External Suggestions'],
    { asana: { isSuggestionEnabled: true } },
    'Asana',
  ],
])('%s keeps its height when it has loaded', async (_, [parent = '', tab = ''], response, control) => {
  const { fetch } = await openTab(parent);
  await waitForAnimations();
  let respond = (_: Response) => {};
  // The promise stays pending until `respond` is called, which keeps the tab in its loading state
  // while its height is measured. Its executor runs at once, so `respond` is already replaced when
  // the tab is opened.
  fetch.mockReturnValue(
    new Promise((resolve) => {
      respond = resolve;
    }),
  );
  await row(tab).click();
  // In the parent tab, this name belongs to the back button. Its absence shows that the parent has
  // gone and no longer affects the height.
  await expect.element(row(parent)).not.toBeInTheDocument();
  await waitForAnimations();
  const { offsetHeight } = menu.element() as HTMLElement;
  respond(Response.json(response));
  await expect.element(menu.getByRole('switch', { name: control }).or(row(control))).toBeVisible();
  expect((menu.element() as HTMLElement).offsetHeight).toBe(offsetHeight);
});

test('selecting a default list replaces the previous one, and grocery lists are not offered', async () => {
  const { sync } = await openTab('Default list', 'Allotment');
  await expect.element(row('Groceries')).not.toBeInTheDocument();
  // Reads the records instead of the menu, and `toMatchObject` also compares the length of arrays,
  // so a Household that kept its flag would fail the test.
  const defaults = [...sync.read().category.values()].filter(({ isDefault }) => isDefault);
  expect(defaults).toMatchObject([{ id: 'garden' }]);
});

test('a rejected account deletion shows the reason, which is cleared when the tab is reopened', async () => {
  const { desktop } = await openTab('Profile', 'Delete account');
  // Fails only after two frames, by which time the disabled field has lost the focus. The focus
  // check below thus proves that the field gets it back.
  desktop.commands.deleteUser = async () => {
    // The browser takes the focus from a disabled field only when it renders a frame.
    for (const _ of [1, 2]) await new Promise(requestAnimationFrame);
    return rejectWith(AuthStatusCode.UNAUTHORIZED)();
  };
  await menu.getByPlaceholder('Password').fill('wrong');
  await userEvent.keyboard('{Enter}');
  await expect.element(menu.getByRole('alert')).toHaveTextContent('Incorrect password');
  await expect.element(menu.getByPlaceholder('Password')).toHaveFocus();
  expect(desktop.sent).toContainEqual(['deleteUser', 'ada@example.com', 'wrong']);

  // "Set password" replaces the delete-account tab, so going back returns to the profile tab.
  await row('Set password').click();
  await expect.element(menu.getByRole('alert')).not.toBeInTheDocument();
  await menu.getByRole('button', { name: 'Reset password' }).first().click();
  await expect.element(row('Sign Out')).toBeVisible();
  // The tab that slides out has buttons of the same name.
  await expect.poll(() => row('Delete account').elements()).toHaveLength(1);
  await row('Delete account').click();
  await expect.element(menu.getByText(/permanently delete/)).toBeVisible();
});

test('the menu stays open during the rename dialog, and an unchanged name is not saved', async () => {
  const { desktop } = await openTab();
  // The first name equals the current one apart from its spaces, so nothing may be saved and the
  // second round still finds a row named "Ada".
  for (const name of [' Ada ', 'Ada Lovelace']) {
    await row('Ada').click();
    await page.getByPlaceholder('First & Last Name').fill(name);
    // The keyboard user's focus has to return to the menu. On the task behind it, it would close the menu.
    await userEvent.keyboard('{Enter}');
    await expect.element(page.getByPlaceholder('First & Last Name')).not.toBeInTheDocument();
  }
  await expect.element(row('Ada Lovelace')).toBeVisible();
  // An empty array adds nothing in `flatMap`, so commands without a name drop out and just the
  // saved names remain.
  const names = desktop.sent.flatMap(([, changes]) => (changes as { name?: string } | undefined)?.name ?? []);
  expect(names).toEqual(['Ada Lovelace']);
});

test.each([
  [401, 'Invalid password', 'Enter password to confirm'],
  [409, 'Email already exists', 'New email'],
  [500, 'Could not update your email', 'New email'],
])(
  'an email change that fails with status %i shows the error, keeps the input and focuses the wrong field',
  async (status, message, focused) => {
    const { fetch } = await openTab('Profile', 'ada@example.com');
    fetch.mockImplementation(async () => new Response(null, { status }));
    await page.getByPlaceholder('Enter password to confirm').fill('secret-7');
    // Filled last, so this field has the focus when Enter is pressed. With 401 the focus has to
    // move to the password, whereas with 500 it simply stays.
    await page.getByPlaceholder('New email').fill('countess@example.com');
    await userEvent.keyboard('{Enter}');
    await expect.element(page.getByText(message)).toBeVisible();
    await expect.element(page.getByPlaceholder(focused)).toHaveFocus();
    await expect.element(page.getByPlaceholder('New email')).toHaveValue('countess@example.com');
  },
);

test('each time setting shows its new value at once and saves nothing else', async () => {
  const { desktop } = await openTab('Time settings');
  // The rows build on each other: the second starts from the 24-hour format that the first has
  // set.
  for (const [shown, next] of [
    ['Time Format: 12 Hour', 'Time Format: 24 Hour'],
    ['Time Format: 24 Hour', 'Time Format: 12 Hour'],
    ['Date Settings: MM/DD/YY', 'Date Settings: DD/MM/YY'],
    ['Week starts on: Monday', 'Week starts on: Saturday'],
  ] as const) {
    await row(shown).click();
    await expect.element(row(next)).toBeVisible();
  }
  const detection = menu.getByRole('switch', { name: 'Time detection' });
  await detection.click();
  await expect.element(detection).not.toBeChecked();
  // Compares the complete list of updates, so an additional call or an additional field in one of
  // them fails the test.
  expect(desktop.sent.filter(([name]) => name === 'updateUserDetails').map(([, changes]) => changes)).toEqual(
    [
      { webConfig: { timeFormat: UserSettingsRecordTimeFormat.CLOCK_24 } },
      { webConfig: { timeFormat: UserSettingsRecordTimeFormat.CLOCK_12 } },
      { webConfig: { dateFormat: UserSettingsRecordDateFormat.DD_MM_YY } },
      { firstDayOfWeek: IsoWeekday.SATURDAY },
      { webConfig: { smartTypeTimeDetection: false } },
    ],
  );
});

test('the notifications switch mutes and unmutes the main process and stores the choice', async () => {
  const { desktop } = await openTab();
  const key = 'velmo.user-session-storage:user-settings:notification-enabled';
  // The two values run in opposite directions: switched off means muted and '0', switched on means
  // not muted and '1'.
  const readState = () => [desktop.isMuted, desktop.stored.get(key)];
  const toggle = menu.getByRole('switch', { name: 'Desktop notifications' });
  await toggle.click();
  await expect.poll(readState).toEqual([true, '0']);
  await toggle.click();
  await expect.poll(readState).toEqual([false, '1']);
});

test.each([
  [{ action: 'openintegrations', integration: 'whatsapp' }, 'Phone Verification'],
  [{ action: 'openintegrations', integration: 'unknown' }, 'Integrations'],
  [{ action: 'opennotificationpermissions' }, 'Desktop notifications'],
])(
  'the link %o opens the menu on the tab "%s", from which back leads to the main tab',
  async (link, title) => {
    const { desktop } = await renderApplication(RECORDS);
    // The message arrives outside React's event handling, so `act` makes sure that the resulting
    // updates are applied before the test goes on.
    act(() => desktop.broadcast(DesktopIpcAction.DEEP_LINK, new Map(Object.entries(link))));
    // The title is the name of the back button here, so this click both proves which tab is open
    // and leaves it.
    await row(title).click();
    await expect.element(row('Profile')).toBeVisible();
  },
);

test('after a wrong phone code, the next one can be typed or pasted at once, also when it was sent again', async () => {
  const { desktop } = await openTab('Integrations', 'WhatsApp');
  desktop.commands.sendPhoneVerificationCode = async () => {};
  // Rejects every code, so each attempt below starts from the state after a failure.
  desktop.commands.verifyCode = rejectWith(AuthStatusCode.UNAUTHORIZED);
  await menu.getByRole('textbox', { name: 'Phone number' }).fill('+12025550142');
  await userEvent.keyboard('{Enter}');
  const code = menu.getByRole('textbox', { name: 'Verification code' });
  await expect.element(code).toHaveFocus();
  await userEvent.keyboard('111111{Enter}');
  await expect.element(menu.getByRole('alert')).toBeVisible();
  // Typed without clearing the field or focusing it again. If the rejected code stayed in place,
  // the value wouldn't be just the new digits.
  await userEvent.keyboard('222222');
  await expect.element(code).toHaveValue('222222');
  await row('Resend code').click();
  await expect.element(code).toHaveFocus();
  await userEvent.keyboard('333333');
  await expect.element(code).toHaveValue('333333');
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', 'Your code is 444444. It is valid for 10 minutes.');
  const paste = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
  // A browser inserts no text for an event created by a script, so the value can come only from
  // the field's own handler, which has to pick the six digits and leave out the "10".
  code.element().dispatchEvent(paste);
  await expect.element(code).toHaveValue('444444');
});

test('the sign-in screen says that the account has been deleted', async () => {
  const { desktop } = await openTab('Profile', 'Delete account');
  // Plays the course of a successful deletion. The reason is stored before the sign-out, so that
  // it is there when the sign-in screen appears.
  desktop.commands.deleteUser = async () => {
    desktop.stored.set(SESSION_END_REASON_LS_KEY, AuthStatusCode.ACCOUNT_REMOVED);
    desktop.signOut();
  };
  await menu.getByPlaceholder('Password').fill('secret-7');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByText('We removed your account')).toBeVisible();
  await expect.element(page.getByRole('textbox', { name: 'Enter your work email' })).toBeVisible();
  await page.getByRole('button', { name: 'Dismiss' }).click();
  await expect.element(page.getByText('We removed your account')).not.toBeInTheDocument();
  // Dismissing has to remove the stored reason too, not just hide the message.
  expect(desktop.stored.has(SESSION_END_REASON_LS_KEY)).toBe(false);
});
