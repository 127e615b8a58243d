import type { Page } from 'playwright';

export const ADA = { name: 'Ada Lovelace', email: 'ada@example.com', password: 'secret-7' };

/** Each sign-in step focuses its own field, and keys pressed before that are lost. */
export async function waitForFocus(page: Page, selector: string): Promise<void> {
  await page.locator(selector).and(page.locator(':focus')).waitFor();
}

/** Submits the e-mail address and waits until the next step's field, found by its placeholder, has focus. */
export async function enterEmail(page: Page, nextField: string, email = ADA.email): Promise<void> {
  await page.getByRole('textbox', { name: 'Enter your work email' }).fill(email);
  await page.keyboard.press('Enter');
  await waitForFocus(page, `[placeholder="${nextField}"]`);
}

export async function waitForSignedIn(page: Page): Promise<void> {
  await page.getByRole('link', { name: 'All my tasks' }).waitFor();
}

async function enterMailedCode(page: Page, readMailedCode: () => Promise<string>): Promise<void> {
  await waitForFocus(page, '[autocomplete="one-time-code"]');
  await page.keyboard.type(await readMailedCode());
}

/**
 * Signs up. An invited user must also enter a code from an e-mail. The application then asks how the user plans to use
 * it.
 */
export async function signUp(
  page: Page,
  { name, email, password } = ADA,
  readMailedCode?: () => Promise<string>,
): Promise<void> {
  await enterEmail(page, 'Full Name', email);
  await page.keyboard.type(name);
  await page.keyboard.press('Tab');
  await page.keyboard.type(password);
  await page.keyboard.press('Enter');
  if (readMailedCode) await enterMailedCode(page, readMailedCode);
  await page.getByRole('heading', { name: 'Tell us how you plan to use Velmo' }).waitFor();
}

/**
 * Signs up and skips the first steps, which end on My Day. This goes on to all tasks, where the tests and later
 * starts continue.
 */
export async function createAccount(
  page: Page,
  user = ADA,
  readMailedCode?: () => Promise<string>,
): Promise<void> {
  await signUp(page, user, readMailedCode);
  await page.getByRole('button', { name: 'Just me' }).click();
  await page.getByRole('button', { name: 'Skip' }).click();
  await page.getByText('Time to add your first task', { exact: true }).waitFor();
  await page.keyboard.press('Alt+3');
  await page.getByRole('heading', { name: 'All my tasks' }).waitFor();
}

export async function signIn(page: Page, readMailedCode: () => Promise<string>): Promise<void> {
  await enterEmail(page, 'Password');
  await page.keyboard.type(ADA.password);
  await page.keyboard.press('Enter');
  await enterMailedCode(page, readMailedCode);
  await waitForSignedIn(page);
}

/**
 * Releases the mouse once the page has shown where the element would land. Then waits until the page takes clicks
 * again, which dnd-kit blocks for a moment after a drag.
 */
export async function drop(page: Page): Promise<void> {
  // One frame renders the last movement, and the next one the place that results from it.
  for (const _ of [1, 2]) await page.evaluate(() => new Promise(requestAnimationFrame));
  await page.mouse.up();
  await page.waitForFunction(() => {
    const probe = document.body.appendChild(document.createElement('span'));
    let isClicked = false;
    probe.addEventListener('click', (event) => {
      isClicked = true;
      event.stopPropagation();
    });
    probe.click();
    probe.remove();
    return isClicked;
  });
}

/**
 * Clicks a button in a toast without the checks before a real click. On a busy machine, these can take longer than
 * the three seconds for which a toast is shown.
 */
export async function clickInToast(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name, exact: true }).dispatchEvent('click');
}

/** Opens the settings menu and clicks the given rows in order. */
export async function chooseInSettings(page: Page, ...rows: string[]): Promise<void> {
  const menu = page.locator('.SettingsMenu');
  // One that is still closing has rows of the same names.
  await menu.waitFor({ state: 'detached' });
  await page.locator('.AppSidebarProfile').click();
  for (const name of rows) {
    const options = { name, exact: true };
    await menu.getByRole('button', options).or(menu.getByRole('radio', options)).click();
  }
}
