/*
 * Drives the custom view screen in a browser against a simulated service. Tests build their
 * records with createRecords, open a page through renderWithService, act as a user would and then
 * check the rendered text, the stored records or the requests sent. A report is loaded in two
 * steps, so it needs two routes: the first answers with a job's ID and polling times, and the
 * background task route for that ID delivers the result. Tests that open a report from its link
 * start on Home, so that these routes are in place before the first request.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import axe from 'axe-core';
import { expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { createTeamRecords } from '../../../../test/pages/createTeamRecords';
import { waitForAnimations } from '../../../../test/pages/renderApplication';
import { chooseMoreOption, refuse, renderWithService } from '../../../../test/pages/renderWithService';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import { CustomViewStatus } from '../../../model/enums/CustomViewStatus';
import { CustomViewType } from '../../../model/enums/CustomViewType';
import { ShowCardCheckboxMode } from '../../../model/enums/ShowCardCheckboxMode';
import { UserDetailsSyncRecord } from '../../../model/records/UserDetailsSyncRecord';
import type { CustomViewMetadata } from '../../data/customViews/CustomViewMetadata';
import type { TimeTracker } from '../../data/timeTracking/timeTrackerRequests';
// Imported up front, so that loading it doesn't count towards the first test's time limit.
import './CustomViewRoute';

/**
 * The owners differ so that a view by person gets one card for Ada, one for Bob and one for
 * nobody. Just "fire" has a tag, so a filter for red leaves a single card.
 */
const CARDS = [
  { id: 'glaze', owners: ['ada'] },
  { id: 'fire', owners: ['bob'], tags: ['red'] },
  { id: 'sell', owners: [], sectionId: 'shelf' },
];

/**
 * The given metadata is spread last, so a test may also replace the default boards.
 */
const createRecords = (metadata: CustomViewMetadata) => ({
  ...createTeamRecords({ cards: CARDS }),
  userCustomView: [
    {
      id: 'view',
      spaceId: 'studio',
      name: 'Overview',
      metadata: { boardsIds: ['plan', 'shop'], ...metadata },
    },
  ],
});

/** Describes the columns, for example as "Ada:glaze Bob:fire". */
const describeColumns = () =>
  within(screen.getByRole('main'))
    .queryAllByRole('region')
    .map((column) => {
      // Cards are read in document order and joined with commas. A column without cards ends in
      // its colon, as in "Ada:", and a page without columns gives an empty text.
      const cards = [...column.querySelectorAll('[data-row-focus]')].map(({ textContent }) => textContent);
      return `${column.ariaLabel}:${cards.join()}`;
    })
    .join(' ');

test('a view by person is filtered, and its columns are moved with the keyboard', async () => {
  const { read } = await renderWithService(createRecords({ type: CustomViewType.PEOPLE }), 'Overview');
  await expect.poll(describeColumns).toBe('Ada:glaze Bob:fire Unassigned:sell');

  // The button's name is the heading followed by the number of cards, and the pattern is anchored
  // at both ends so that no longer name matches.
  screen.getByRole('button', { name: /^Ada 1$/ }).focus();
  // Alt is held down while the arrow is pressed, as the arrow alone doesn't move a column.
  await userEvent.keyboard('{Alt>}{ArrowRight}{/Alt}');
  await expect.poll(describeColumns).toBe('Bob:fire Ada:glaze Unassigned:sell');
  // The focus has to stay with the moved column, or a second key press would act on something
  // else.
  await waitFor(() => expect(document.activeElement?.textContent).toContain('Ada'));
  // The complete order is stored, including the column for cards without an owner, and not just
  // the column that moved.
  expect(read().userCustomView.get('view')?.metadata?.sectionsIds).toEqual(['bob', 'ada', 'unassigned']);

  await userEvent.click(
    within(screen.getByRole('group', { name: 'Members' })).getByRole('button', { name: /^Bob/ }),
  );
  await expect.poll(describeColumns).toBe('Bob:fire');
  // A column can't be moved while others are hidden.
  expect(screen.queryByRole('button', { name: /^Bob 1$/ })).toBeNull();
  await button('Reset filters').click();
  // The columns come back in the moved order, which shows that filtering left the stored order
  // alone.
  await expect.poll(describeColumns).toBe('Bob:fire Ada:glaze Unassigned:sell');
});

test('fields of several boards that have the same name are told apart in the filters', async () => {
  // Both fields are called "Cost", and each takes its board's ID as its own, so only the board can
  // tell them apart.
  const customField = ['plan', 'shop'].map((boardId) => ({
    id: boardId,
    boardId,
    name: 'Cost',
    type: CustomFieldType.Number,
  }));
  const records = { ...createRecords({ type: CustomViewType.PEOPLE }), customField };
  await renderWithService(records, 'Overview');
  await button('Filter').click();
  await button('Custom fields').click();
  // The menu groups the fields by board, so the search for "Cost" is limited to one group. The
  // button that appears must then carry the board's name too.
  await page.getByRole('group', { name: 'Shop' }).getByText('Cost').click();
  await expect.element(button('Cost (Shop)')).toBeVisible();
});

test('a view is renamed, edited without losing its filters, and deleted', async () => {
  // The section of the second board is listed first, so the expected columns also prove that
  // sectionsIds decides the order, not boardsIds.
  const { read } = await renderWithService(
    createRecords({
      type: CustomViewType.BOARDS_AND_SECTIONS,
      sectionsIds: ['shelf', 'todo'],
      filterPayload: { tags: ['red'] },
    }),
    'Overview',
  );
  // The tag filter hides "sell", yet its column stays and is merely empty.
  await expect.poll(describeColumns).toBe('Shop > Shelf: Plan > To do:fire');

  const title = page.getByRole('heading', { level: 1 }).getByRole('textbox');
  // A title of nothing but spaces is entered first, to show that the field still takes a proper
  // name afterwards.
  await title.fill('  ');
  await userEvent.tab();
  await title.fill('Kiln');
  await userEvent.tab();
  await expect.poll(() => read().userCustomView.get('view')?.name).toBe('Kiln');

  await chooseMoreOption('Edit');
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Sources/ })
    .click();
  await button('Plan').click();
  await button('Doing').click();
  await userEvent.keyboard('{Escape}');
  await button('Save').click();
  // The new section is added at the end, and "fire" is still the one card shown, so saving the
  // dialog has kept the tag filter.
  await expect.poll(describeColumns).toBe('Shop > Shelf: Plan > To do:fire Plan > Doing:');

  await chooseMoreOption('Delete');
  await button('Yes').click();
  // Deleting keeps the record and changes its status, so the disappearance of the link has to be
  // checked separately.
  await expect.poll(() => read().userCustomView.get('view')?.status).toBe(CustomViewStatus.DELETED);
  await expect.element(page.getByRole('link', { name: 'Kiln' })).not.toBeInTheDocument();
});

test('a report that fails says so, and succeeds on another try', async () => {
  const { routes, getRequests } = await renderWithService(
    createRecords({
      type: CustomViewType.COMPLETED_TASKS,
      taskGrouping: { period: 'week', predicate: 'person' },
    }),
    'Home',
  );
  // Opening the view starts the report, so the refusal must be set up before the link is clicked.
  routes[SERVICE_PATHS.completedTasksReport] = refuse;
  await page.getByRole('link', { name: 'Overview' }).click();
  await expect.element(page.getByRole('alert')).toBeVisible();
  expect(describeColumns()).toBe('');

  // The first job times out, and the second one finishes.
  routes[`${SERVICE_PATHS.backgroundTasks}/slow`] = refuse;
  // The job itself is accepted, but its polls are refused until the timeout of ten intervals (0.1
  // / 0.01) is over. This covers a failure after the start, unlike the refusal above.
  routes[SERVICE_PATHS.completedTasksReport] = () => ({
    task_id: 'slow',
    polling_interval: 0.01,
    total_timeout: 0.1,
  });
  await button('Retry').click();
  // Waiting for a poll proves that the second job has begun. Without it, the alert left from the
  // first failure could satisfy the next check.
  await expect.poll(() => getRequests(`${SERVICE_PATHS.backgroundTasks}/slow`).length).toBeGreaterThan(0);
  await expect.element(page.getByRole('alert')).toBeVisible();

  routes[SERVICE_PATHS.completedTasksReport] = () => ({
    task_id: 'quick',
    polling_interval: 0.01,
    total_timeout: 10,
  });
  // This card is not among the synced ones and arrives only with the report. Its check time is
  // now, so that it falls into the current week.
  const archived = {
    id: 'kiln',
    name: 'kiln',
    sectionId: 'todo',
    owners: ['bob'],
    isCheckedUpdateTime: Date.now(),
  };
  routes[`${SERVICE_PATHS.backgroundTasks}/quick`] = () => ({ cards: [archived] });
  await button('Retry').click();
  // Ada keeps a column although the report has no card of hers.
  await expect.poll(describeColumns).toBe('Ada: Bob:kiln');
  // Opening the card shows that the pane also works for one that is known from the report alone.
  await button('kiln').click();
  await expect.element(page.getByRole('dialog').getByRole('heading', { name: 'kiln' })).toBeVisible();
});

test('a corrected timesheet updates the report without moving its scroll position or the focus', async () => {
  // Forty cards make the list long enough to scroll, which the comparison of scroll positions at
  // the end depends on.
  const cards = Array.from({ length: 40 }, (_, index) => ({ id: `pot ${index}`, owners: ['bob'] }));
  const records = createRecords({
    type: CustomViewType.TIME_TRACKING,
    timeTracker: { period: 'month-to-date', predicate: 'PEOPLE' },
  });
  // The team records are spread last, so these cards and the board's permission replace the
  // defaults, while the custom view is kept.
  const { routes, getRequests } = await renderWithService(
    { ...records, ...createTeamRecords({ cards, board: { boardPermissions: ['manage_time_trackers'] } }) },
    'Home',
  );
  const bob = { publicUserId: 'bob', name: 'Bob', email: 'bob@example.com', profilePicture: null };
  // Every card gets two entries, of one and two hours, so a row starts with a total of three. The
  // array is reassigned by the delete route below, and the other routes read the variable on each
  // request, so later answers reflect the deletion.
  let trackers = cards.flatMap(({ id: cardId }) =>
    [1, 2].map((hours) => ({
      id: `${cardId}/${hours}`,
      publicUserId: 'bob',
      cardId,
      startTime: 0,
      stopTime: hours * 3_600_000,
    })),
  );
  routes[SERVICE_PATHS.timeTrackingReport] = () => ({
    task_id: 'time',
    polling_interval: 0.01,
    total_timeout: 10,
  });
  routes[`${SERVICE_PATHS.backgroundTasks}/time`] = () => ({ trackers, userInfo: { bob } });
  routes[SERVICE_PATHS.timeTrackers] = (query) => ({
    trackers: trackers.filter(({ cardId }) => cardId === query.get('cardId')),
    userInfo: { bob },
  });
  // The request's content is ignored: whichever entry is asked for, the one-hour entry of "pot 39"
  // is removed.
  routes[SERVICE_PATHS.deleteTimeTracker] = () => {
    trackers = trackers.filter(({ id }) => id !== 'pot 39/1');
  };
  await page.getByRole('link', { name: 'Overview' }).click();

  const pencil = await screen.findByRole('button', { name: 'Timesheet: pot 39' });
  // Focusing a button far down the list scrolls it into view.
  pencil.focus();
  const list = pencil.closest('.SimpleScrollView');
  const scrollTop = list?.scrollTop;
  // At a position of zero, the final comparison would also pass if the list had jumped back to the
  // top.
  expect(scrollTop).toBeGreaterThan(0);
  await userEvent.keyboard('{Enter}');
  const dialog = page.getByRole('dialog', { name: 'Timesheet' });
  const remove = dialog.getByRole('button', { name: /^Delete/ });
  await expect.poll(() => remove.elements().length).toBe(2);
  // Starting from the one-hour entry, a single Tab leads to its delete button, so the deletion is
  // done by keyboard as far as the confirmation.
  dialog.getByRole('button', { name: /^1h/ }).element().focus();
  // Without another key in between, a quick second Enter would count as a double press and be ignored.
  await userEvent.keyboard('{Tab}');
  await expect.element(remove.first()).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  const confirmation = page.getByRole('dialog', { name: 'Are you sure?' });
  await expect.element(confirmation).toHaveTextContent('Bob, ');
  await confirmation.getByRole('button', { name: 'Delete' }).click();
  await expect.poll(() => remove.elements().length).toBe(1);
  // The focus goes on to the next entry.
  await waitFor(() => expect(document.activeElement?.textContent).toBe('2h 0m 0s'));

  await userEvent.keyboard('{Escape}');
  // One request comes from opening the view and the second from the correction.
  await expect.poll(() => getRequests(SERVICE_PATHS.timeTrackingReport).length).toBe(2);
  // The button is looked up again, and its row must now show two hours, what is left of three
  // after the deletion.
  const row = screen.getByRole('button', { name: 'Timesheet: pot 39' }).closest('li');
  await expect.poll(() => row?.textContent).toContain('2h 0m 0s');
  // This compares the element itself, so it fails if the update replaces the row instead of
  // changing it in place.
  await waitFor(() => expect(document.activeElement).toBe(pencil));
  expect(list?.scrollTop).toBe(scrollTop);
});

test('a card checked in a time report that hides completed ones keeps its row until the pointer leaves', async () => {
  // The filter admits only cards that aren't completed, so checking one makes it due to disappear.
  const records = createRecords({
    type: CustomViewType.TIME_TRACKING,
    timeTracker: { period: 'month-to-date', predicate: 'PEOPLE' },
    filterPayload: { done: ['n'] },
  });
  // The checkboxes have to be switched on in the space, as the test clicks one in a row.
  const space = records.space.map((fields) => ({
    ...fields,
    showCheckboxForCards: ShowCardCheckboxMode.Everywhere,
  }));
  const { routes } = await renderWithService({ ...records, space }, 'Home');
  const people = ['ada', 'bob'].map((id) => [
    id,
    { publicUserId: id, name: id, email: '', profilePicture: null },
  ]);
  const trackers = [
    ['ada', 'glaze'],
    ['bob', 'fire'],
    ['bob', 'sell'],
  ].map(([publicUserId, cardId]) => ({
    id: cardId,
    publicUserId,
    cardId,
    startTime: 0,
    stopTime: 3_600_000,
  }));
  routes[SERVICE_PATHS.timeTrackingReport] = () => ({
    task_id: 'time',
    polling_interval: 0.01,
    total_timeout: 10,
  });
  routes[`${SERVICE_PATHS.backgroundTasks}/time`] = () => ({
    trackers,
    userInfo: Object.fromEntries(people),
  });
  await page.getByRole('link', { name: 'Overview' }).click();
  const list = (await screen.findByRole('button', { name: 'glaze' })).closest('ul') as HTMLElement;
  // Reads one name per row, from whichever of the two elements comes first in it.
  const readRows = () =>
    [...list.children].map((row) => row.querySelector('bdi, [data-row-focus]')?.textContent);
  // Each person's row is followed by the rows of their cards.
  const all = ['ada', 'glaze', 'bob', 'fire', 'sell'];
  expect(readRows()).toEqual(all);

  // No time passes in between, in which the list could settle.
  fireEvent.click(within(list).getAllByRole('checkbox')[0] as Element, { detail: 1 });
  // The check must have taken effect already, otherwise unchanged rows would prove nothing.
  expect(within(list).queryAllByRole('checkbox', { checked: true })).toHaveLength(1);
  expect(readRows()).toEqual(all);
  fireEvent.mouseLeave(list.closest('.TimeTrackerReport__body') as Element);
  // Ada's own row goes too, because "glaze" was her only card.
  await expect.poll(readRows).toEqual(['bob', 'fire', 'sell']);
});

test('a time report loads again when the user has stopped their tracker', async () => {
  const { routes, getRequests, read, desktop } = await renderWithService(
    createRecords({ type: CustomViewType.TIME_TRACKING }),
    'Home',
  );
  // A refused request is counted like any other, so the test needs no report data.
  routes[SERVICE_PATHS.timeTrackingReport] = refuse;
  const countReports = () => getRequests(SERVICE_PATHS.timeTrackingReport).length;
  // Simulates a change arriving by sync: a copy of Ada's current record in which just the active
  // tracker differs.
  const track = (activeTimeTracker: TimeTracker | null) => {
    const user = UserDetailsSyncRecord.create({ ...read().user.get('ada'), activeTimeTracker });
    act(() => desktop.receive({ user: [user] }));
  };
  await page.getByRole('link', { name: 'Overview' }).click();
  await expect.poll(countReports).toBe(1);
  track({ id: 'entry', publicUserId: 'ada', cardId: 'glaze', startTime: Date.now(), stopTime: null });
  // The button shows that the started tracker has reached the screen. Only then does an unchanged
  // count mean that starting one loads nothing.
  await screen.findByRole('button', { name: 'Stop tracking' });
  expect(countReports()).toBe(1);
  track(null);
  await expect.poll(countReports).toBe(2);
});

async function expectNoViolations(): Promise<void> {
  // Colours in the middle of a fade could be reported as lacking contrast.
  await waitForAnimations();
  const { violations } = await axe.run(document.body);
  // Comparing rule IDs and markup, rather than a count, lets a failed test name the rule and the
  // first element concerned.
  expect(violations.map(({ id, nodes }) => [id, nodes[0]?.html])).toEqual([]);
}

test('a time report without a stored period can be grouped by person', async () => {
  const { routes, read } = await renderWithService(
    createRecords({ type: CustomViewType.TIME_TRACKING }),
    'Home',
  );
  routes[SERVICE_PATHS.timeTrackingReport] = refuse;
  await page.getByRole('link', { name: 'Overview' }).click();
  await page.getByRole('radio', { name: 'People' }).click();
  // The record had no timeTracker at all, so choosing a grouping must store the default period
  // along with it.
  expect(read().userCustomView.get('view')?.metadata?.timeTracker).toEqual({
    period: 'month-to-date',
    predicate: 'PEOPLE',
  });
});

test('neither the views nor the dialog that creates them have accessibility violations', async () => {
  const { routes } = await renderWithService(createRecords({ type: CustomViewType.PEOPLE }), 'Overview');
  // Waits for the cards, so that the check covers a filled view.
  await expect.poll(describeColumns).toContain('Bob:fire');
  await expectNoViolations();

  const job = { task_id: 'time', polling_interval: 0.01, total_timeout: 10 };
  // 3,725,900 ms are 1 hour, 2 minutes and 5.9 seconds. The view is expected to show "1h 2m 5s",
  // so fractions are cut off and not rounded.
  const tracker = { id: 'a', publicUserId: 'bob', cardId: 'fire', startTime: 0, stopTime: 3_725_900 };
  const bob = { publicUserId: 'bob', name: 'Bob', email: 'bob@example.com', profilePicture: null };
  routes[SERVICE_PATHS.timeTrackingReport] = () => job;
  routes[`${SERVICE_PATHS.backgroundTasks}/time`] = () => ({ trackers: [tracker], userInfo: { bob } });
  await button('Create custom view').click();
  await page.getByRole('button', { name: /^Time tracking/ }).click();
  await page.getByRole('button', { name: /^Sources/ }).click();
  await button('Select all').click();
  await expectNoViolations();
  await userEvent.keyboard('{Escape}');
  await page.getByRole('button', { name: /^Timeframe/ }).click();
  await button('This month').click();
  await button('Create').click();
  await expect.element(page.getByText('1h 2m 5s').first()).toBeVisible();
  await expectNoViolations();
});

test('in the lowest window, the settings of the chosen kind of view come into view above the buttons', async () => {
  const { innerWidth: width, innerHeight: height } = window;
  await page.viewport(1024, 400);
  // Registered as a hook so that the window gets its size back even if the test fails.
  onTestFinished(() => page.viewport(width, height));
  await renderWithService(createRecords({ type: CustomViewType.PEOPLE }), 'Overview');
  await button('Create custom view').click();
  await page.getByRole('button', { name: /^Due date/ }).click();
  for (const name of [/^Sources/, /^Duration/]) {
    const field = page.getByRole('button', { name }).element();
    await expect
      .poll(() => {
        const { left, bottom } = field.getBoundingClientRect();
        // Probes a point just above the field's lower edge. If the buttons cover it, another
        // element is found there, and outside the window none is, so both cases count as not
        // visible.
        return field.contains(document.elementFromPoint(left + 20, bottom - 2));
      })
      .toBe(true);
  }
});
