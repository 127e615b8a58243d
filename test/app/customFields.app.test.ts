/*
 * Follows custom fields through their whole use on one board: adding them, filling them in,
 * filtering by one and finding the values again in a second start of the app. Most field types are
 * seeded through the device, and Number and Dropdown are added in the page, so that the gallery is
 * tried as well. The values are typed mostly with the keyboard and then read back from the server
 * in their stored form.
 */
import type { Locator, Page } from 'playwright';
import { expect, test } from 'vitest';
import { button, card, expectBoard } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import type { TestAccount } from './TestAccount';
import { waitForFocus } from './userSteps';

const pane = (page: Page) => page.locator('.CardEditPane');
const pills = (page: Page) => page.locator('.TasksRouteCustomFieldFilters');

/**
 * The keys are the stored types and the values the words used in field names, so PHONE becomes "My
 * Phone number". Number and Dropdown are left out because the test adds them itself.
 */
const SEEDED_TYPES = {
  TEXT: 'Text',
  DATE: 'Date',
  LOCATION: 'Location',
  PHONE: 'Phone number',
  EMAIL: 'Email',
  CURRENCY: 'Currency',
  LINK: 'Link',
  PROGRESS: 'Progress',
  RATING: 'Rating',
};

/** Creates the board "Studio" with two cards and a field of each type in `SEEDED_TYPES`. */
async function createBoard({ device }: TestAccount): Promise<void> {
  await device.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await device.post('/me/boards/create', { id: 'studio', spaceId: 'team', name: 'Studio', members: [] });
  // The type doubles as the id of the field, which works because there is one field of each type.
  for (const [type, name] of Object.entries(SEEDED_TYPES))
    await device.post('/me/custom_fields/save', {
      id: type,
      boardId: 'studio',
      name: `My ${name}`,
      type,
      creationDate: Date.now(),
      position: '8000',
    });
  // The positions 8000 and 8001 keep Glaze ahead of Bowl, the order that the last board check
  // expects.
  await device.push({
    section: [{ id: 'open', boardId: 'studio', name: 'Open', position: '8000' }],
    card: ['Glaze', 'Bowl'].map((name, index) => ({
      id: name,
      sectionId: 'open',
      name,
      position: `800${index}`,
    })),
  });
}

async function openFieldGallery(page: Page): Promise<void> {
  await button(page.getByRole('main'), 'More options').first().click();
  await button(page, 'Custom fields').click();
  await button(page, 'Add a custom field').click();
}

async function addField(page: Page, type: string): Promise<void> {
  await openFieldGallery(page);
  await button(page, type).click();
  // The name is typed with the keyboard, so the field must have the focus first.
  await waitForFocus(page, '[placeholder="Field name"]');
  await page.keyboard.type(`My ${type}`);
  await page.keyboard.press('Enter');
}

async function expectNoDialog(page: Page): Promise<void> {
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0);
}

/** Opens a field's popover with the keyboard, types and waits until Enter has closed it. */
async function typeInPopover(scope: Locator, name: string, text: string): Promise<void> {
  // The popover is searched for in the whole page, because it need not be inside the scope that
  // holds its button.
  const page = scope.page();
  const popover = page.getByRole('dialog', { name, exact: true });
  await button(scope, name).press('Enter');
  await popover.waitFor();
  await page.keyboard.type(text);
  await page.keyboard.press('Enter');
  // Waiting for the popover to go keeps the text for the next field from ending up in this one.
  await popover.waitFor({ state: 'detached' });
}

test('adds fields, fills one of each type with the keyboard, filters by one and finds all on another device', async () => {
  const account = await createTestAccount();
  await createBoard(account);
  const first = await startApplication({ account });
  const { page } = first;
  await page.setViewportSize({ width: 1600, height: 900 });
  await page.getByRole('link', { name: 'Studio' }).click();

  await addField(page, 'Number');
  // The first field opens the table view, and a short tour shows where to find it.
  await page.getByText('My Number was added successfully.').waitFor();
  await button(page, 'Continue').click();
  await page.getByText('Click here to add or edit custom fields').waitFor();
  await page.keyboard.press('Enter');
  await expectNoDialog(page);
  await page.getByRole('button', { name: /: Table$/ }).click();
  await button(page, 'Kanban').click();
  await addField(page, 'Dropdown');
  for (const option of ['Small', 'Big']) {
    // The selector wants an empty value, so the second round waits for a new field instead of
    // typing on in the one that holds "Small".
    await waitForFocus(page, '[placeholder="Add option"][value=""]');
    await page.keyboard.type(`${option}\n`);
  }
  await button(page, 'Save').click();
  await expectNoDialog(page);

  await card(page, 'Glaze').click();
  const { keyboard } = page;
  const fields = pane(page);
  const type = async (name: string, text: string) => {
    await fields.getByRole('textbox', { name, exact: true }).focus();
    await keyboard.type(text);
    await keyboard.press('Enter');
  };
  await type('My Text', 'Ash');
  // The x is there to be dropped: the stored value is expected to be 6.5.
  await type('My Number', '6.5x');
  await type('My Email', 'ana@example.com');
  await type('My Location', 'Ghent');
  await typeInPopover(fields, 'My Currency', '140');
  await typeInPopover(fields, 'My Phone number', '+46701234567');
  await typeInPopover(fields, 'My Link', 'example.com/ash');
  // Enter picks the day that has the focus, which is today.
  await typeInPopover(fields, 'My Date', '');
  // A single step takes the unset progress to 5.
  await fields.getByRole('slider', { name: 'My Progress' }).press('ArrowRight');
  // End goes to the highest rating and one step back from it gives 4, so the stored value shows
  // that both keys worked.
  await fields.getByRole('slider', { name: 'My Rating' }).press('End');
  await fields.getByRole('slider', { name: 'My Rating' }).press('ArrowLeft');
  await fields.getByRole('combobox', { name: 'My Dropdown' }).press('Enter');
  await page.getByRole('option', { name: 'Big' }).click();

  const readValues = async () => {
    const { device } = account;
    await device.pull();
    // Fields added in the page have ids that the test does not know, so the values are keyed by
    // the type of their field.
    const types = new Map(device.all('customField').map(({ id, type }) => [id, type]));
    return Object.fromEntries(
      device.all('customFieldValue').map(({ customFieldId, value }) => [types.get(customFieldId), value]),
    );
  };
  // The id of the dropdown option and today's date differ from run to run, so only their form is
  // checked.
  await expect.poll(readValues).toEqual({
    TEXT: { text: 'Ash' },
    NUMBER: { number: 6.5 },
    EMAIL: { email: 'ana@example.com' },
    LOCATION: { displayName: 'Ghent' },
    CURRENCY: { amount: 140, currency: 'USD' },
    PHONE: { phone: '+46701234567' },
    LINK: { displayName: 'example.com/ash', url: 'example.com/ash' },
    PROGRESS: { progress: 5 },
    RATING: { rating: 4 },
    DROPDOWN: { dropdownOption: expect.any(String) },
    DATE: { date: expect.stringMatching(/^\d{4}-\d\d-\d\d$/) },
  });
  await keyboard.press('Escape');
  await expectNoDialog(page);

  await button(page, 'Filter').click();
  await page.getByText('Custom fields', { exact: true }).click();
  await button(page, 'My Number').click();
  await keyboard.press('Escape');
  await keyboard.press('Escape');
  await button(pills(page), 'My Number').press('Enter');
  await page.getByRole('combobox', { name: 'Filter' }).selectOption('Greater than');
  // Glaze holds 6.5 and passes, while Bowl has no number and drops out.
  await page.getByRole('dialog').getByRole('textbox').fill('6');
  await keyboard.press('Enter');
  await expectBoard(page, { Open: ['Glaze'] });
  await first.stop();

  const { page: other } = await startApplication({ account });
  await other.getByRole('link', { name: 'Studio' }).click();
  // Both cards are listed, so the filter set in the first window does not apply in this one.
  await expectBoard(other, { Open: ['Glaze', 'Bowl'] });
  await card(other, 'Glaze').click();
  // The name of a filled field includes its formatted value, here 140 in USD.
  await button(pane(other), 'My Currency $140.00').waitFor();
  await expect.poll(() => pane(other).getByRole('textbox', { name: 'My Text' }).inputValue()).toBe('Ash');
});
