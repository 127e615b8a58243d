/*
 * Builds reusable steps for driving the page and lists one round of them. A step does something
 * and then waits for a visible result, so the next one can start at once. The order of the round
 * matters: board views can be chosen only while a board is open, and a pane or popover is closed
 * before the next link is clicked. Going back to Kanban brings back the sections, which the link
 * to the board waits for in the next round.
 */
import type { Locator, Page } from 'playwright';

type Step = (page: Page) => Promise<void>;

/** Clicks the element and waits until something that matches the selector is shown. */
const click =
  (find: (page: Page) => Locator, shown: string): Step =>
  async (page) => {
    // Looks the element up when the step runs, not when the list is built, and takes the first of
    // several matches.
    await find(page).first().click();
    await page.locator(shown).first().waitFor();
  };

/**
 * Playwright applies `exact` to strings and ignores it for regular expressions, so
 * /^Notifications/ also matches a name with more text behind it.
 */
const clickButton = (name: string | RegExp, shown: string) =>
  click((page) => page.getByRole('button', { name, exact: true }), shown);
/**
 * Searching inside `main` leaves out the same text in the navigation.
 */
const clickText = (text: string, shown: string) =>
  click((page) => page.getByRole('main').getByText(text), shown);
export const followLink = (name: string, shown: string) =>
  click((page) => page.getByRole('navigation').getByRole('link', { name }), shown);

const close =
  (selector: string): Step =>
  async (page) => {
    await page.keyboard.press('Escape');
    // Waits until the element has left the document, so that it can't cover what the next step
    // clicks.
    await page.locator(selector).waitFor({ state: 'detached' });
  };

const chooseBoardView =
  (name: string, shown: string): Step =>
  async (page) => {
    // This button opens the choice of views. The exact name "Table" then can't match a button
    // called "View: Table".
    const views = page.getByRole('main').getByRole('button', { name: /^View: / });
    await views.first().click();
    await clickButton(name, shown)(page);
  };

const choosePeriod =
  (name: string): Step =>
  async (page) => {
    await page.getByRole('combobox', { name: 'Period' }).click();
    await page.getByRole('option', { name, exact: true }).click();
    await page.locator('.MyCalendarItem').first().waitFor();
  };

/** One round through the main window with the demo account. Each step changes what is on the screen. */
export const SCREEN_STEPS: readonly Step[] = [
  followLink('My Day', '.MyDayEntry'),
  followLink('All my tasks', 'role=heading[name="All my tasks"]'),
  clickText('Measure the landing for the new shelf', '.TaskEditPane'),
  followLink('Household', 'role=heading[name="Household"]'),
  followLink('Spring collection', '.Section'),
  chooseBoardView('Table', '.TableRowSection'),
  chooseBoardView('Calendar', '.CalendarDay'),
  chooseBoardView('Gantt', '.TimelineBar'),
  chooseBoardView('Kanban', '.Section'),
  clickText('Low bowls, set of four', '.CardEditPane'),
  close('.CardEditPane'),
  followLink('My Calendar', '.MyCalendarItem'),
  choosePeriod('Month'),
  choosePeriod('Week'),
  clickButton(/^Notifications/, '[role="dialog"]'),
  close('[role="dialog"]'),
  click((page) => page.locator('.AppSidebarProfile'), '.SettingsMenu'),
  close('.SettingsMenu'),
  clickButton('Search', '.AppHeaderSearchPopover'),
  close('.AppHeaderSearchPopover'),
];
