/*
 * Opens every path in ROUTES_PATHS within one running application and waits for what
 * ROUTE_CONTENTS names for it. The placeholders in a path are filled with IDs of demo records, and
 * the router is then told to go there directly. The first route with a given selector is inspected
 * in full, later ones are only visited, which still notices errors but saves the slow checks.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { ROUTES_PATHS, type RoutesPathsKey } from '../../../src/pages/navigation/routes/ROUTES_PATHS';
import { stubMiddayTimeZone } from '../stubMiddayTimeZone';
import { closeAll, startDemo } from './startDemo';

stubMiddayTimeZone();

/** The router's history exists only in memory, so this takes it from React's tree. */
async function navigate(page: Page, path: string): Promise<void> {
  // The function runs in the page, so the path has to be passed as an argument.
  await page.getByRole('main').evaluate((element, to) => {
    // biome-ignore lint/suspicious/noExplicitAny: React doesn't export this type.
    let fiber: any = Object.entries(element).find(([key]) => key.startsWith('__reactFiber$'))?.[1];
    // Climbs from the main element to the nearest ancestor that has a navigator among its props.
    // Above the root there is no fiber, so a tree without a navigator ends in a TypeError and not
    // in an endless loop.
    while (!fiber.memoizedProps?.navigator) fiber = fiber.return;
    fiber.memoizedProps.navigator.push(to);
  }, path);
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
  // Some kinds of records have a name, others a title. A missing record throws here, with a
  // clearer message than a route that never shows its contents.
  const find = (kind: Parameters<typeof account.device.all>[0], name: string) => {
    const record = account.device.all(kind).find((each) => name === (each.name ?? each.title));
    if (!record) throw new Error(`The demo has no ${kind} named "${name}"`);
    return String(record.id);
  };
  const cardId = find('card', 'Load the second bisque firing');
  const taskId = find('task', 'Measure the landing for the new shelf');
  // The keys are the names of the placeholders in the paths. The ID of the task is added for each
  // route below.
  const ids: Record<string, string> = {
    categoryId: find('category', 'Household'),
    labelId: find('label', 'errands'),
    boardId: find('board', 'Spring collection'),
    customViewId: find('userCustomView', 'Who does what'),
    groceryBoardId: find('groceryBoard', 'Groceries'),
    workspaceId: find('space', 'Kiln & Daughters'),
  };
  const inspected = new Set<string>();
  for (const [name, path] of Object.entries(ROUTES_PATHS) as [RoutesPathsKey, string][]) {
    const contents = ROUTE_CONTENTS[name];
    // Routes that wait for "landing-sizes.txt" need the task with that file, all others get the
    // card. So listTask opens taskId, and boardTask opens cardId.
    ids.taskId = contents.includes('landing') ? taskId : cardId;
    await closeAll(page);
    // ":boardId" becomes the ID of the board. A placeholder without an entry in ids keeps its name
    // and loses only the colon.
    await navigate(
      page,
      path.replace(/:(\w+)/g, (_, key: string) => ids[key] ?? key),
    );
    // Six routes wait for ".CardEditPane", for example. The first of them is inspected, the other
    // five are visited.
    await inspector[inspected.has(contents) ? 'visit' : 'inspect'](name, page.locator(contents));
    inspected.add(contents);
  }
  expect(inspector.problems).toEqual([]);
});
