/*
 * Renders the tile of the card `vase` from a test store and drives it by pointer and keyboard.
 * `renderTile` creates the records and returns what the cases check: the spies for selecting and
 * rendering, `desktop` for incoming changes, and `getCard` for the card's current state. The clock
 * starts at a fixed date, since the date texts depend on it. Many cases also check that `onSelect`
 * was not called, because the controls lie in a tile that itself reacts to clicks.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { Profiler } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { createCardRecords } from '../../../../test/pages/createCardRecords';
import { createStoreWrapper, type TestRecords } from '../../../../test/pages/createStoreWrapper';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import { CardStatus } from '../../../model/enums/CardStatus';
import { ShowCardCheckboxMode } from '../../../model/enums/ShowCardCheckboxMode';
import { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import { CardRecord } from '../../../model/records/CardRecord';
import { useSyncCardById } from '../../data/cards/useSyncCardById';
import { type DuplicateCard, useSyncDuplicateCard } from '../../data/cards/useSyncDuplicateCard';
import { useSyncTags } from '../../data/tags/useSyncTags';
import '../../kit/tokens.css';
import '../../kit/base.css';
import { Card, type CardProps } from './Card';

/**
 * Months count from 0, so this is 10 March 2027, 17:00 local time.
 */
const NOW = new Date(2027, 2, 10, 17);

// Added once when the module loads, so it is in place before the first render and stays for all
// tests.
document.head.insertAdjacentHTML('beforeend', '<meta name="velmo-service" content="http://localhost:1">');

// Only `Date` is faked. Timeouts stay real, so polling and waiting still work, and
// `shouldAdvanceTime` lets the faked date move on with real time.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: NOW, shouldAdvanceTime: true }));
// Unmounting comes first, while the faked date and the mocks are still in place.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Takes the card from the store, so what a test changes through the tile also shows in it. `props`
 * is spread last and can replace any default; an explicit undefined even takes `duplicateCard`
 * away.
 */
function Tile(props: Partial<CardProps>) {
  const model = useSyncCardById('vase');
  const { sortedTagsList } = useSyncTags('studio');
  const duplicateCard = useSyncDuplicateCard();
  return (
    model && (
      <Card
        isEditable
        showCardMenu
        boardId="studio"
        {...{ model, duplicateCard }}
        possibleTags={sortedTagsList}
        {...props}
      />
    )
  );
}

/**
 * `records` is spread over the default card, so a `card` list in it would replace the vase.
 */
interface Options {
  props?: Partial<CardProps>;
  records?: TestRecords;
  checkboxes?: ShowCardCheckboxMode;
}

/**
 * Resolves only when the title button is there, so the cases can query the tile right away.
 */
async function renderTile(fields: Partial<CardRecord> = {}, { props, records, checkboxes }: Options = {}) {
  const card = [{ id: 'vase', name: 'Tall vase', sectionId: 'todo', position: '8000', ...fields }];
  const { wrapper, sync, desktop } = await createStoreWrapper(
    createCardRecords({ card, ...records }, checkboxes),
  );
  const onSelect = vi.fn();
  const onRender = vi.fn();
  // The width is fixed because some cases compare positions or rely on indicators not fitting.
  render(
    <div style={{ inlineSize: 272 }}>
      <Profiler id="tile" onRender={onRender}>
        <Tile onSelect={onSelect} {...props} />
      </Profiler>
    </div>,
    { wrapper },
  );
  await screen.findByRole('button', { name: card[0]?.name ?? '' });
  // `getCard` reads the store on each call, so a case sees the state after its own actions.
  return { onSelect, onRender, desktop, sync, getCard: () => sync.read().card.get('vase') };
}

/**
 * The items come in document order, which the menu cases compare as well.
 */
const getMenuItems = () =>
  [...document.querySelectorAll('.DropdownMenu__Item')].map((item) => item.textContent);

/**
 * `exact` excludes longer texts that merely contain the name, and `last` picks the latest match in
 * the document if the name occurs more than once.
 */
async function chooseFromMenu(name: string) {
  await button('More options').click();
  await page.getByText(name, { exact: true }).last().click();
}

test('a click opens the card, but not a click on a link or a control; the unread mark opens the chat', async () => {
  const name = 'See https://example.com/glaze first';
  const { onSelect, getCard } = await renderTile({ name, unreadChatMentionCount: 11 });
  const link = screen.getByRole('link', { name: 'https://example.com/glaze' });
  // Keeps the click from leaving the test page. The event still bubbles, so the tile has the
  // chance to react to it wrongly.
  link.addEventListener('click', (event) => event.preventDefault());
  await userEvent.click(link);
  await page.getByRole('checkbox').click();
  expect(getCard()?.isChecked).toBe(true);
  expect(onSelect).not.toHaveBeenCalled();

  // Enter on the title is the first of the two expected selections, with `activity` false. The
  // unread mark adds the second, with `activity` true.
  screen.getByRole('button', { name }).focus();
  await userEvent.keyboard('{Enter}');
  // The mark shows 11 as a symbol, while its accessible name keeps the exact number.
  await expect.element(button('11 unread mentions')).toHaveTextContent('∞');
  await button('11 unread mentions').click();
  expect(onSelect.mock.calls.map(([id, { activity }]) => [id, activity])).toEqual([
    ['vase', false],
    ['vase', true],
  ]);
});

// The clock stands at 17:00 on 10 March. A due time of 9:00 on that day is not marked as overdue,
// but the day before is, unless the card is checked. A start date equal to the due date is not
// repeated, and a start date alone gives no indicator.
test.each([
  ['Due date: 3.10.27 9:00AM', { dueDate: new Date(2027, 2, 10, 9).toISOString() }],
  ['Due date: 3.9.27, Overdue', { dueDate: '2027-03-09', startDate: '2027-03-09' }],
  ['Due date: 3.1.27 – 3.9.27', { dueDate: '2027-03-09', startDate: '2027-03-01', isChecked: true }],
  [null, { startDate: '2027-03-01' }],
])('the date indicator, and thus the focused card, reads %s', async (expected, fields) => {
  await renderTile(fields);
  // Null stands for a tile without a date button. The description of the title is then expected to
  // be empty.
  expect(screen.queryByRole('button', { name: /date/ })?.ariaLabel ?? null).toBe(expected);
  await expect.element(button('Tall vase')).toHaveAccessibleDescription(expected ?? '');
});

test('the checklist progress follows its own items, and changes to other cards do not re-render the tile', async () => {
  const { desktop, onRender } = await renderTile(
    {},
    {
      records: {
        cardChecklist: [
          { id: 'steps', cardId: 'vase' },
          { id: 'tools', cardId: 'vase' },
          { id: 'other', cardId: 'jug' },
        ],
        checklistItem: [
          { id: '1', checklistId: 'steps' },
          { id: '2', checklistId: 'steps' },
          { id: '3', checklistId: 'tools', status: CardCheckListItemStatus.DELETED },
        ],
      },
    },
  );
  const createChecked = (id: string, checklistId: string) => [
    CardChecklistItemRecord.create({ id, checklistId, status: CardCheckListItemStatus.CHECKED }),
  ];
  // The two items of `steps` count. The deleted one of `tools` does not, or this would read 0/3.
  await screen.findByText('0/2');
  // The change comes in from outside and not through a click, so the tile has to follow the store.
  act(() => desktop.receive({ checklistItem: createChecked('1', 'steps') }));
  await screen.findByText('1/2');

  // Forgets the renders up to here, so that any further call must come from the changes to the
  // jug.
  onRender.mockClear();
  const jug = CardRecord.create({ id: 'jug', name: 'Jug', sectionId: 'todo' });
  // The new item belongs to `other`, a checklist of the jug. The async `act` lets pending updates
  // finish before the check that nothing rendered.
  await act(async () => desktop.receive({ card: [jug], checklistItem: createChecked('4', 'other') }));
  expect(onRender).not.toHaveBeenCalled();
});

// The viewer loses the items that change the card. Without checkboxes there is no `Mark as
// Complete`, and without `duplicateCard` no `Duplicate`. `updatePosition` adds `Move to top` for
// the editor only: the viewer is given it too, but does not get the item.
test.each([
  [
    'an editor',
    {},
    'Mark as Complete,Add to My Day,Due date,Assign,Comment,Tags,Duplicate,Copy link,Archive',
  ],
  ['a viewer', { props: { isEditable: false, updatePosition() {} } }, 'Add to My Day,Comment,Copy link'],
  [
    'an editor in a workspace without checkboxes',
    { checkboxes: ShowCardCheckboxMode.Never, props: { duplicateCard: undefined, updatePosition() {} } },
    'Add to My Day,Due date,Assign,Comment,Tags,Copy link,Archive,Move to top',
  ],
])('the menu of %s', async (_, options, expected) => {
  await renderTile({}, options);
  await button('More options').click();
  // Comparing one joined string checks the order along with the items, and polling waits until the
  // menu is there.
  await expect.poll(() => getMenuItems().join()).toBe(expected);
});

test('the menu button takes over a menu opened by right-click, and a second click closes it', async () => {
  const { onSelect } = await renderTile();
  await button('Tall vase').click({ button: 'right', position: { x: 5, y: 15 } });
  await expect.element(button('Copy link')).toBeVisible();
  await button('More options').click();
  await expect.element(button('More options')).toHaveAttribute('aria-expanded', 'true');
  await button('More options').click();
  await expect.element(button('Copy link')).not.toBeInTheDocument();
  expect(onSelect).not.toHaveBeenCalled();
});

test('archiving needs the right to archive, and a confirmation', async () => {
  const { getCard } = await renderTile();
  await chooseFromMenu('Archive');
  // Without the right, the menu still has the item, but choosing it only explains why nothing is
  // archived.
  await expect.element(page.getByText('Only admins can archive tasks')).toBeInTheDocument();
  expect(getCard()?.status).toBe(CardStatus.ACTIVE);
  // Removes the first tile, as the queries would otherwise find the buttons of two.
  cleanup();

  // Keeps the default boards and replaces just their permissions, so `archive_card` is what makes
  // the difference to the first half.
  const board = createCardRecords().board?.map((one) => ({
    ...one,
    boardPermissions: ['edit_board' as const, 'archive_card' as const],
  }));
  const permitted = await renderTile({}, { records: { board } });
  await chooseFromMenu('Archive');
  await button('Yes').click();
  // The archived card is still in the store, with a new status.
  expect(permitted.getCard()?.status).toBe(CardStatus.ARCHIVED);
  expect(permitted.onSelect).not.toHaveBeenCalled();
});

test.each([
  ['a click', () => button('Confirm').click()],
  ['a second Enter', () => userEvent.keyboard('{Enter}')],
])(
  'duplicating asks for a section of the chosen board, which %s confirms, and reports a failure',
  async (_, confirm) => {
    // Silences the error output that the failing request is expected to cause.
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // Answers each request with status 500, which leads to the failure message, and records the
    // request body for the check below.
    const fetch = vi.spyOn(window, 'fetch').mockImplementation(async () => new Response('', { status: 500 }));
    await renderTile();
    await chooseFromMenu('Duplicate');
    await expect.element(page.getByRole('dialog')).toHaveTextContent(/Studio.*Shop/);
    await button(/Studio/).click();
    await button('Done').click();
    await button('Select section').click();
    await button(/Shop/).click();
    // Shop has been picked, but none of its sections yet, so there is nothing to confirm.
    await expect.element(button('Confirm')).toBeDisabled();
    // A double click only chooses.
    await button('Orders').dblClick();
    // Had the double click confirmed as well, the dialog would be gone and this button with it.
    await expect.element(button('Confirm')).toBeEnabled();
    await confirm();
    await expect.element(page.getByText(/try again/i)).toBeInTheDocument();
    expect(JSON.parse(String(fetch.mock.calls[0]?.[1]?.body))).toMatchObject({ targetSectionId: 'orders' });
    await expect.element(button('Copy link')).not.toBeInTheDocument();
  },
);

test('a copy is no longer awaited once its menu has been closed', async () => {
  // The promise never settles, so the copy is still pending when the menu closes.
  const duplicateCard = vi.fn<DuplicateCard>(() => new Promise(() => {}));
  await renderTile({}, { props: { duplicateCard } });
  await chooseFromMenu('Duplicate');
  await button(/Studio/).click();
  await button('Done').click();
  await button('Confirm').click();
  // The third argument is a function that tells whether the result is still wanted. It is called
  // anew on each poll, as its answer changes over time.
  const isAwaited = () => duplicateCard.mock.calls[0]?.[2]();
  await expect.poll(isAwaited).toBe(true);
  // Confirming closes the dialog but not the wait for the copy. That ends only with the Escape
  // below.
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  await userEvent.keyboard('{Escape}');
  await expect.poll(isAwaited).toBe(false);
});

test('the date picker writes to the card, stays in place, and Escape closes one popover at a time', async () => {
  const { getCard, onSelect } = await renderTile({ dueDate: '2027-03-12' });
  screen.getByRole('button', { name: /^Due date/ }).focus();
  await userEvent.keyboard('{Enter}');
  const picker = await screen.findByRole('dialog', { name: 'Due date' });
  await button('Start date').click();
  // Remembered so that a sideways shift shows up once the picker's content has changed.
  const { left } = picker.getBoundingClientRect();
  // `data-day` counts months from 0, so `2027-2-10` is the day stored as `2027-03-10`.
  await userEvent.click(picker.querySelector('[data-day="2027-2-10"]') as Element);
  expect(getCard()).toMatchObject({ startDate: '2027-03-10', dueDate: '2027-03-12' });

  await button('Add a reminder').click();
  await expect.element(button('Custom')).toBeVisible();
  expect(picker.getBoundingClientRect().left).toBe(left);
  // The first Escape closes just the reminder choices, and the picker must still be in the
  // document.
  await userEvent.keyboard('{Escape}');
  await expect.element(button('Custom')).not.toBeInTheDocument();
  expect(picker.isConnected).toBe(true);
  await userEvent.keyboard('{Escape}');
  // The second Escape closes the picker and returns the focus to the date button, whose label
  // already has the new start date.
  await expect.element(button('Due date: 3.10.27 – 3.12.27')).toHaveFocus();
  expect(onSelect).not.toHaveBeenCalled();
});

test('assigning from the tile shows the avatar and keeps the focus on the tile', async () => {
  const { getCard, onSelect } = await renderTile();
  screen.getByRole('button', { name: 'Assign' }).focus();
  await userEvent.keyboard('{Enter}');
  await page.getByText('bo@example.com').click();
  await button('Save').click();
  expect(getCard()?.owners).toEqual(['bo']);
  await expect.element(button('Assignees Bo')).toBeVisible();
  // The focus ends on the title button, not on the button from which the picker was opened.
  await expect.element(button('Tall vase')).toHaveFocus();
  expect(onSelect).not.toHaveBeenCalled();
});

test('a click beside the assignee picker keeps who was ticked, and Escape does not', async () => {
  const { getCard } = await renderTile();
  await button('Assign').click();
  await page.getByText('bo@example.com').click();
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByText('bo@example.com')).not.toBeInTheDocument();
  // An unset list of owners counts as empty here.
  expect(getCard()?.owners ?? []).toEqual([]);
  await button('Assign').click();
  // Also shows that Escape dropped the earlier tick: if Bo were still ticked, this click would
  // take the tick away and the last check would fail.
  await page.getByText('bo@example.com').click();
  await userEvent.click(document.body, { position: { x: 5, y: 5 } });
  await expect.poll(() => getCard()?.owners).toEqual(['bo']);
});

test("a viewer's tile changes nothing, and shows only owners who are still members", async () => {
  const { onSelect } = await renderTile(
    { dueDate: '2027-03-12', owners: ['bo', 'left', 'ada'] },
    { props: { isEditable: false } },
  );
  await expect.element(page.getByRole('checkbox')).toBeDisabled();
  await expect.element(button(/^Due date/)).toBeDisabled();
  // `left` is not a member and is skipped. The others are named as Ada, Bo, although the card
  // stores Bo first.
  await expect.element(button('Assignees Ada Bo')).toBeDisabled();
  // The pointer reaches the tile behind the checkbox.
  await page.getByRole('checkbox').click({ force: true });
  expect(onSelect).toHaveBeenCalledOnce();
});

test.each(['default', 'compact'] as const)(
  'the buttons of a %s tile cover nothing of its title',
  async (layout) => {
    // Too long for one line at the tile's width, so the title takes all the room it is given.
    const name = 'Replace the thermocouple in the small kiln before the next glaze firing';
    await renderTile({ name }, { props: { layout } });
    const { right } = screen.getByRole('button', { name }).getBoundingClientRect();
    for (const tool of ['More options', 'Assign']) {
      const { left } = screen.getByRole('button', { name: tool }).getBoundingClientRect();
      // The title has to end where the button begins or before. The second argument names the
      // button if the check fails.
      expect(left, tool).toBeGreaterThanOrEqual(right);
    }
  },
);

test('a compact tile puts the indicators that do not fit behind an overflow button', async () => {
  // Dates, tags, an unread mark and two owners together need more room than a compact tile has.
  const fields = {
    startDate: '2027-03-01',
    dueDate: new Date(2027, 2, 20, 10).toISOString(),
    tags: ['glaze', 'kiln'],
    hasUnreadActivity: true,
    owners: ['ada', 'bo'],
  };
  const { onSelect } = await renderTile(fields, { props: { layout: 'compact' } });
  // The unread mark is not merely hidden: it is absent until the overflow is opened.
  expect(screen.queryByRole('button', { name: 'Unread' })).toBeNull();
  // Hovering is enough to open the overflow, and the buttons inside can then be clicked.
  await button('Show').hover();
  await expect.element(page.getByRole('img', { name: 'Kiln' })).toBeVisible();
  await button('Unread').click();
  // Being called exactly once shows that the click on the mark did not also select the card as a
  // click on the tile would.
  expect(onSelect).toHaveBeenCalledExactlyOnceWith('vase', expect.objectContaining({ activity: true }));
});
