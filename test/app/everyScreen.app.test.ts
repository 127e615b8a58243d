/*
 * Walks through the application's screens and hands each one to a ScreenInspector together with a
 * locator for its expected content. The inspector gathers problems instead of stopping at the
 * first, so a test visits its whole list of screens and ends by comparing the problems with an
 * empty list. Four tests start with demo data and the last one with a new user. Within a test the
 * screens share one window, so open dialogs and menus have to be closed before the next step, or
 * they would cover it.
 */
import type { Locator, Page } from 'playwright';
import { expect, test } from 'vitest';
import { ROUTES_PATHS, type RoutesPathsKey } from '../../src/pages/navigation/routes/ROUTES_PATHS';
import { button, card, section } from './boardSteps';
import { ScreenInspector } from './ScreenInspector';
import { createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';
import { chooseInSettings, signUp } from './userSteps';

stubMiddayTimeZone();

const sidebar = (page: Page) => page.locator('.AppSidebar');

/** Closes the open dialogs, menus and drawers, one with each Escape. */
async function closeAll(page: Page): Promise<void> {
  await expect
    .poll(
      async () => {
        // Returns the count from before the key press, so the poll ends only in a round that found
        // nothing open. With a menu above a dialog, and each closing in time, the rounds return 2,
        // 1 and 0, and Escape is pressed twice.
        const count = await page.locator('.DropdownMenu, .Drawer, [role="dialog"]').count();
        if (count > 0) await page.keyboard.press('Escape');
        return count;
      },
      { timeout: 90_000 },
    )
    .toBe(0);
}

/** The router's history exists only in memory, so this takes it from React's tree. */
async function navigate(page: Page, path: string): Promise<void> {
  // The function runs inside the page and can't see the variables of the test, so the path is
  // passed as an argument. React stores an element's fiber under a key with a random ending, hence
  // the search by prefix.
  await page.getByRole('main').evaluate((element, to) => {
    // biome-ignore lint/suspicious/noExplicitAny: React doesn't export this type.
    let fiber: any = Object.entries(element).find(([key]) => key.startsWith('__reactFiber$'))?.[1];
    // Climbs from the main element through its ancestors to the router component, which holds the
    // navigator in its props. If there were none, the climb would end at null and the evaluation
    // would fail with an error.
    while (!fiber.memoizedProps?.navigator) fiber = fiber.return;
    fiber.memoizedProps.navigator.push(to);
  }, path);
}

/**
 * Waits for the main area before creating the inspector, so the tests begin with a rendered page.
 * The account is returned too, because tests look up records in it or make changes on the
 * service's side.
 */
async function startDemo() {
  const account = await createTestAccount({ seed: 'demo' });
  const application = await startApplication({ account });
  const { page } = application;
  await page.getByRole('main').waitFor();
  return { ...application, account, page, inspector: await ScreenInspector.create(page) };
}

/** The selector of what each route shows. Routes with the same selector differ only in the page behind it. */
const ROUTE_CONTENTS: Record<RoutesPathsKey, string> = {
  myday: '.MyDayEntry',
  mydayTask: '.CardEditPane',
  mydayTaskActivity: 'role=complementary[name="Chat & Activity"]',
  mydayEvent: '.MyDayEntry',
  myCalendar: '.MyCalendarItem',
  allTasks: 'role=heading[name="All my tasks"]',
  allTasksTask: '.CardEditPane',
  allTasksTaskActivity: 'role=complementary[name="Chat & Activity"]',
  nextSevenDays: 'role=heading[name="Next 7 days"]',
  nextSevenDaysTask: '.CardEditPane',
  nextSevenDaysTaskActivity: 'role=complementary[name="Chat & Activity"]',
  list: 'role=heading[name="Household"]',
  listTask: 'text="landing-sizes.txt"',
  label: 'role=heading[name="errands"]',
  labelTask: 'text="landing-sizes.txt"',
  customView: '.CustomViewSection',
  customViewTask: '.CardEditPane',
  customViewTaskActivity: 'role=complementary[name="Chat & Activity"]',
  customViewTaskActivityId: 'role=complementary[name="Chat & Activity"]',
  board: '.Section',
  boardTask: '.CardEditPane',
  boardTaskActivity: 'role=complementary[name="Chat & Activity"]',
  boardTaskActivityId: 'role=complementary[name="Chat & Activity"]',
  boardActivity: 'role=complementary[name="Activity"]',
  boardActivityId: 'role=complementary[name="Activity"]',
  boardActivityTask: '.CardEditPane',
  boardActivityTaskActivity: 'role=complementary[name="Chat & Activity"]',
  boardMembers: 'role=dialog[name="Members"]',
  boardTags: 'role=dialog[name="Board tags"]',
  boardAutomations: 'role=dialog[name=/Automations/]',
  sections: 'role=dialog[name="Sections"]',
  archive: 'role=complementary[name="Archived"]',
  workspace: 'role=dialog[name="Browse boards"]',
  groceryBoard: '.GroceryItem',
  integrationGoogleMeetSide: '.SidePanelRoute__board',
  integrationGoogleMeetMain: '.AppSidebar',
};

test('every route works in both themes', async () => {
  const { account, page, inspector } = await startDemo();
  // Some kinds of records have a name and others a title, so both are compared. An unknown name
  // fails here with a clear message, before an undefined id could end up in a path.
  const find = (kind: Parameters<typeof account.device.all>[0], name: string) => {
    const record = account.device.all(kind).find((each) => name === (each.name ?? each.title));
    if (!record) throw new Error(`The demo has no ${kind} named "${name}"`);
    return String(record.id);
  };
  const cardId = find('card', 'Load the second bisque firing');
  const taskId = find('task', 'Measure the landing for the new shelf');
  // The keys are the names of the parameters in the paths. The taskId is filled in for each route
  // below, because routes differ in what they open.
  const ids: Record<string, string> = {
    categoryId: find('category', 'Household'),
    labelId: find('label', 'errands'),
    boardId: find('board', 'Spring collection'),
    customViewId: find('userCustomView', 'Who does what'),
    groceryBoardId: find('groceryBoard', 'Groceries'),
    workspaceId: find('space', 'Kiln & Daughters'),
  };
  // Holds the selectors that were inspected so far. The first route that shows .CardEditPane is
  // inspected, and later ones with the same selector are only visited, which avoids repeating the
  // inspection of the same content.
  const inspected = new Set<string>();
  for (const [name, path] of Object.entries(ROUTES_PATHS) as [RoutesPathsKey, string][]) {
    const contents = ROUTE_CONTENTS[name];
    // The two routes whose selector names the landing file open the task, and the other routes
    // with a taskId open the card.
    ids.taskId = contents.includes('landing') ? taskId : cardId;
    await closeAll(page);
    // Replaces each parameter with its id, so :boardId becomes the id of the board "Spring
    // collection". A parameter without an entry in the table is replaced by its own name.
    await navigate(
      page,
      path.replace(/:(\w+)/g, (_, key: string) => ids[key] ?? key),
    );
    // Choosing the method with brackets in the call itself keeps the inspector as its receiver.
    await inspector[inspected.has(contents) ? 'visit' : 'inspect'](name, page.locator(contents));
    inspected.add(contents);
  }
  expect(inspector.problems).toEqual([]);
});

test('every view and dialog of a board works in both themes', async () => {
  const { page, inspector } = await startDemo();
  const main = page.getByRole('main');
  // A locator is resolved anew at each use, so this one constant stands for whichever dialog is
  // open at that moment. If several are open, it means the last one in the document.
  const dialog = page.getByRole('dialog').last();
  const menu = page.locator('.DropdownMenu').last();
  // Sections have a button with this name as well, and Playwright refuses to click when a locator
  // matches several elements. The first one within the scope opens the menu of the board or of the
  // workspace.
  const openMenu = (scope: Locator) => button(scope, 'More options').first().click();
  await sidebar(page).getByRole('link', { name: 'Spring collection' }).click();
  // Kanban comes last on purpose of the steps below: the section and card menus are opened from
  // that view.
  for (const [view, content] of Object.entries({
    Table: '.TableRowSection',
    Calendar: '.CalendarDay',
    Gantt: '.TimelineBar',
    Kanban: '.Section',
  })) {
    // The button's name contains the current view and changes with each choice, so only its
    // beginning is matched.
    await main
      .getByRole('button', { name: /^View: / })
      .first()
      .click();
    await button(page, view).click();
    await inspector.inspect(view, page.locator(content));
  }

  // Each entry starts with the place where the menu is opened, followed by the menu items that
  // lead to a dialog. The satisfies clause checks this shape and keeps the first element typed as
  // a locator apart from the strings.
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
      // Choosing an item closes the menu, so it is opened again for each one. The dialogs are
      // dismissed with Escape and not confirmed, so the board is still there for the steps after
      // "Archive board".
      await openMenu(scope);
      await button(page, item).click();
      await inspector.inspect(item, dialog);
      await closeAll(page);
    }
  }
  // The loop above inspected only the first dialog behind "Forms". This goes on from there to the
  // list of forms and then to a single form.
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

/** The rows of the settings menu that lead to each tab. */
const SETTINGS_TABS = [
  ['Profile'],
  ['Profile', 'Reset password'],
  ['Profile', 'Delete account'],
  ['Integrations'],
  ['Integrations', 'WhatsApp'],
  ['Integrations', 'Zapier (+6000 apps)'],
  ['Integrations', 'Zoom'],
  ['Done tasks'],
  ['Import to Velmo'],
  ['Space reminders'],
  ['Archived boards'],
  ['My Day'],
  ['My Day', 'Reset Time'],
  ['My Day', 'External Suggestions'],
  ['Calendars'],
  ['Theme'],
  ['Background'],
  ['Default view'],
  ['Default list'],
  ['Time settings'],
  ['Language'],
  ['Support'],
  ['About'],
];

test('every tab of the settings works in both themes', async () => {
  const { page, inspector } = await startDemo();
  for (const rows of SETTINGS_TABS) {
    // The rows are clicked as a path, so ['My Day', 'Reset Time'] leads to a tab within a tab and
    // is reported as "My Day > Reset Time".
    await chooseInSettings(page, ...rows);
    await inspector.inspect(rows.join(' > '), page.locator('.SettingsMenu'));
    // Closing the settings makes the next path start from the top of the menu again.
    await closeAll(page);
  }
  expect(inspector.problems).toEqual([]);
});

test('the calendar, reports, header and other windows work in both themes', async () => {
  const { account, page, desktop, inspector } = await startDemo();
  const dialog = page.getByRole('dialog').last();
  await sidebar(page).getByRole('link', { name: 'My Calendar' }).click();
  // The same event is expected in all four periods, so it has to lie on the day that the calendar
  // shows at first.
  for (const period of ['Day', 'Month', 'Agenda', 'Week']) {
    await page.getByRole('combobox', { name: 'Period' }).click();
    const periods = page.getByRole('listbox', { name: 'Period' });
    // Names are matched as substrings by default, so a short one such as "Day" needs an exact
    // match.
    await periods.getByRole('option', { name: period, exact: true }).click();
    await inspector.inspect(`My Calendar, ${period}`, page.getByText('Our bowls in the gallery window'));
  }
  await button(page, 'Create').click();
  await inspector.inspect('event form', dialog);
  await closeAll(page);

  for (const report of ['Finished lately', 'Hours at the kiln']) {
    await button(page, 'Custom views').click();
    await button(page, report).click();
    await inspector.inspect(report, page.getByRole('heading', { name: report }));
  }
  for (const item of ['Create a board', 'Create from templates']) {
    await button(page, 'Add new board').first().click();
    await button(page, item).click();
    await inspector.inspect(item, dialog);
    await closeAll(page);
  }
  for (const [name, content] of [
    ['Add a new list', dialog],
    ['Notifications, some unread', dialog],
    ['Search', page.locator('.AppHeaderSearchPopover')],
  ] as const) {
    await button(page, name).first().click();
    await inspector.inspect(name, content);
    // The selector in closeAll doesn't name the search popover, so this Escape is sent without
    // depending on it.
    await page.keyboard.press('Escape');
    await closeAll(page);
  }

  const cardId = account.device.all('card')[0]?.id;
  for (const [name, open] of Object.entries({
    // While another window has the focus, the main window hears of this only later.
    'time tracker': () => account.device.post('/me/time_trackers/start', { cardId }),
    'new task': () => desktop.clickTray(),
    preferences: () => desktop.clickTrayMenu('Preferences'),
  })) {
    // The wait is registered before open() runs, because the elements of the array are evaluated
    // in order. If the window were opened first, its event could pass unheard.
    const [opened] = await Promise.all([page.context().waitForEvent('page'), open()]);
    await opened.getByRole('main').waitFor();
    // An inspector belongs to the page it was created for, so a new window needs its own. Its
    // problems are added to the main inspector's, so that the final check covers them too.
    const windowInspector = await ScreenInspector.create(opened);
    await windowInspector.inspect(name, opened.getByRole('button'));
    inspector.problems.push(...windowInspector.problems);
  }
  expect(inspector.problems).toEqual([]);
});

test('the first steps of a new user work in both themes', async () => {
  // Starting without an account leads to the sign-up form instead of the demo's main area.
  const { page } = await startApplication();
  await page.getByRole('textbox').waitFor();
  const inspector = await ScreenInspector.create(page);
  await inspector.inspect('sign-up', page.getByRole('textbox'));
  await signUp(page);
  await inspector.inspect('purpose', button(page, 'Just me'));
  // This choice leads through the naming of a workspace and the invitation of teammates, which are
  // inspected below.
  await button(page, 'With my team').click();
  await page.locator('.NameWorkspaceTab input').fill('Kiln');
  await inspector.inspect('workspace', page.locator('.NameWorkspaceTab'));
  await page.keyboard.press('Enter');
  // Each text is a part of a heading, which is enough for a match. The order is that of the steps,
  // since Continue is what brings up the next one.
  for (const text of ['each team', 'templates', 'update their status', 'Get an overview']) {
    await inspector.inspect(text, page.getByRole('heading', { name: text }));
    await button(page, 'Continue').click();
  }
  await inspector.inspect('teammates', page.locator('.OnboardingAddTeammatesTab input'));
  // Goes on without inviting anyone, so the test needs no further users.
  await button(page, 'Skip').click();
  await inspector.inspect('templates', page.getByRole('heading', { name: 'Choose a template' }));
  expect(inspector.problems).toEqual([]);
});
