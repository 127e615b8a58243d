/*
 * Two members edit the same grocery list in two running applications. Only Ilse's reaches the
 * service through a proxy, so her connection can be cut while Nora's goes on. The first part
 * checks that changes made on both sides meet in one list, the second what happens when both
 * rename the same item.
 */
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { TcpProxy } from '../sync/processes/TcpProxy';
import { waitForOffline } from './mirror';
import { createTestAccount, startApplication } from './startApplication';
import { TestAccount } from './TestAccount';
import { waitForFocus } from './userSteps';

/** Returns the list's sections with their items. Checked items are prefixed with "✓ ". */
function readList(page: Page): Promise<Record<string, string[]>> {
  // The sections' labels become the keys, and the items keep the order in which the page shows
  // them.
  return page
    .locator('.GrocerySection')
    .evaluateAll((sections) =>
      Object.fromEntries(
        sections.map((section) => [
          section.getAttribute('aria-label'),
          [...section.querySelectorAll('[role="checkbox"]')].map(
            (box) => (box.ariaChecked === 'true' ? '✓ ' : '') + box.ariaLabel,
          ),
        ]),
      ),
    );
}

async function editName(page: Page, name: string, newName: string): Promise<void> {
  // The locator is evaluated again for each step, so the checkbox must still have the old name
  // while the text field is open.
  const item = page.getByRole('listitem').filter({ has: page.getByRole('checkbox', { name }) });
  await item.getByText(name).click();
  await item.getByRole('textbox', { name: 'Item name' }).fill(newName);
}

const field = (page: Page) => page.getByRole('combobox', { name: 'Add an item' });

test('two members fill one grocery list, one of them offline', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const ilseAccount = new TestAccount(account.service, 'ilse@example.com', account.device);
  const proxy = await TcpProxy.start(account.service.origin);
  // Registered at once, so the proxy is closed even if a later step fails.
  onTestFinished(() => proxy.close());
  const applications = await Promise.all([
    startApplication({ account }),
    startApplication({ account: ilseAccount, environment: { VELMO_SERVICE_URL: proxy.origin } }),
  ]);
  const [nora, ilse] = [applications[0].page, applications[1].page];
  // Both must show the same list before the connection is cut, otherwise Ilse might start without
  // the items that she needs.
  for (const page of [nora, ilse]) {
    await page
      .getByRole('region', { name: 'Lindqvist family' })
      .getByRole('link', { name: 'Groceries' })
      .click();
    await expect
      .poll(() => readList(page))
      .toMatchObject({ 'Fruits & vegetables': ['Apples', 'Leeks', 'Lemons'] });
  }

  proxy.setState('down');
  await ilse.keyboard.press('Alt+n');
  await waitForFocus(ilse, '[placeholder="Add an item"]');
  // Each line break acts as Enter and adds an item, so "mILK" and "spare key" are added, while
  // "ban" stays in the field to bring up a suggestion.
  await ilse.keyboard.type('mILK\nspare key\nban');
  await ilse.getByRole('option', { name: 'Bananas' }).click();
  await ilse.getByRole('checkbox', { name: 'Apples' }).click();
  // Nora's item is added only after this, so Ilse can't receive it before the connection returns.
  await waitForOffline(ilse);
  await field(nora).click();
  await nora.keyboard.type('egg');
  await nora.keyboard.press('ArrowDown');
  await nora.keyboard.press('Enter');
  await expect.poll(() => readList(nora)).toMatchObject({ 'Eggs & dairy': ['Eggs'] });
  proxy.setState('up');

  for (const page of [nora, ilse]) {
    // The checked apples move to the end of their section. The order of "Eggs" and "mILK" is left
    // open, so they are sorted before the comparison, which puts the capital letter first.
    await expect
      .poll(() => readList(page))
      .toMatchObject({
        'Fruits & vegetables': ['Leeks', 'Lemons', 'Bananas', '✓ Apples'],
        'Eggs & dairy': expect.toSatisfy((items: string[]) => items.toSorted().join() === 'Eggs,mILK'),
        Other: ['spare key'],
      });
  }

  // Nora's new name arrives while Ilse's is still unsaved. Ilse gets hers back.
  await ilse.clock.pauseAt(Date.now() + 60_000);
  // Timers in Ilse's page stand still while its clock is paused, which keeps her new name unsaved.
  await editName(ilse, 'spare key', 'spare key ring');
  await editName(nora, 'spare key', 'key to the shed');
  // Nora's name has to arrive before the clock runs again, or Ilse's could be saved first and
  // there would be no conflict.
  await ilse.getByRole('checkbox', { name: 'key to the shed' }).waitFor();
  await ilse.clock.resume();
  await ilse.getByRole('button', { name: 'Notifications, some unread' }).click();
  const refusal = ilse.getByRole('listitem').filter({ hasText: 'was not kept' });
  await refusal.getByText('spare key ring').waitFor();
  // Nora's name stays for both, and Ilse finds her own only in the notification.
  for (const page of [nora, ilse]) {
    await expect.poll(() => readList(page)).toMatchObject({ Other: ['key to the shed'] });
  }
});
