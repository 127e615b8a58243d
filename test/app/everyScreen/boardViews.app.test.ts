/*
 * Takes one demo board through its four views, the items of its own and its workspace's "More
 * options" menu, the form editor, a section's and a card's menu, the filter and the automations.
 * Every screen goes to the same inspector, which collects problems instead of throwing, so the
 * assertion at the end reports those of all screens together. Layers are closed between the steps,
 * because an open one could cover the next button.
 */
import type { Locator } from 'playwright';
import { expect, test } from 'vitest';
import { button, card, section } from '../boardSteps';
import { stubMiddayTimeZone } from '../stubMiddayTimeZone';
import { closeAll, sidebar, startDemo } from './startDemo';

stubMiddayTimeZone();

test('every view and dialog of a board works in both themes', async () => {
  const { page, inspector } = await startDemo();
  const main = page.getByRole('main');
  // Locators are resolved anew at each use, so this is whichever dialog comes last in the document
  // at that moment.
  const dialog = page.getByRole('dialog').last();
  const menu = page.locator('.DropdownMenu').last();
  const openMenu = (scope: Locator) => button(scope, 'More options').first().click();
  await sidebar(page).getByRole('link', { name: 'Spring collection' }).click();
  for (const [view, content] of Object.entries({
    Table: '.TableRowSection',
    Calendar: '.CalendarDay',
    Gantt: '.TimelineBar',
    Kanban: '.Section',
  })) {
    // The button's name ends with the current view, so only its beginning is matched.
    await main
      .getByRole('button', { name: /^View: / })
      .first()
      .click();
    await button(page, view).click();
    await inspector.inspect(view, page.locator(content));
  }

  // The first entry is where the "More options" button is looked for, the others are the menu
  // items to open from there.
  const scopes = {
    board: [
      main,
      'Notifications',
      'Custom fields',
      'Privacy & Permissions',
      'Email to board',
      'Import from Spreadsheet',
      'Print & Export',
      'Forms',
      'Save as a template',
      'Archive board',
    ],
    workspace: [sidebar(page), 'Add members', 'Manage workspace'],
  } satisfies Record<string, [Locator, ...string[]]>;
  for (const [name, [scope, ...items]] of Object.entries(scopes)) {
    await openMenu(scope);
    await inspector.inspect(`${name} menu`, menu);
    await closeAll(page);
    for (const item of items) {
      // Closing the previous layer also closed the menu, so each item needs it opened again.
      await openMenu(scope);
      await button(page, item).click();
      await inspector.inspect(item, dialog);
      await closeAll(page);
    }
  }
  await openMenu(main);
  await button(page, 'Forms').click();
  await button(page, 'Continue').click();
  const form = page.getByText('Order a piece made for you');
  await inspector.inspect('list of forms', form);
  await form.click();
  await inspector.inspect('form', button(page, 'Unpublish'));
  await closeAll(page);
  await openMenu(section(page, 'Shape'));
  await inspector.inspect('section menu', menu);
  await closeAll(page);
  await card(page, 'Low bowls, set of four').click({ button: 'right' });
  await inspector.inspect('card menu', menu);
  await closeAll(page);
  await button(main, 'Filter').click();
  await inspector.inspect('filter', menu);
  await closeAll(page);
  await button(main, 'Automations').click();
  await button(dialog, 'New automation').click();
  await inspector.inspect('automation', dialog);
  expect(inspector.problems).toEqual([]);
});
