/*
 * Tests the hooks that check, move, duplicate and list cards, from the call down to the records in
 * the store. `start` renders several hooks over one store, so that a test can act through one and
 * read the outcome through another. Requests are answered by a replaced `fetch`, while `desktop`
 * plays the other side of the sync: it confirms writes and delivers records. A card's `dirty`
 * value of 0 shows that an operation left it unwritten.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createCardRecords } from '../../../../test/pages/createCardRecords';
import { createPageWrapper } from '../../../../test/pages/createPageWrapper';
import type { TestRecords } from '../../../../test/pages/createStoreWrapper';
import { renderWithRecords } from '../../../../test/pages/renderWithRecords';
import { CARD_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import { CardCheckListStatus } from '../../../model/enums/CardCheckListStatus';
import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { CardRecord } from '../../../model/records/CardRecord';
import { ModalRoot } from '../../kit/modals/ModalRoot';
import { useSyncTags } from '../tags/useSyncTags';
// The dialog is loaded on demand. Compiling it during a test can outlast the timeout on a busy machine.
import './ConfirmCardCheckedModal';
import { useSyncCards } from './useSyncCards';
import { useSyncCardsMoveToAnotherBoard } from './useSyncCardsMoveToAnotherBoard';
import { useSyncMoveCards } from './useSyncMoveCards';
import { useSyncCardAssignedToMe, useSyncCardsInNextSevenDays } from './useSyncMyCards';
import { useUpdateCardsIsChecked } from './useUpdateCardsIsChecked';

// This runs once, before the tests, and stays in place: `cleanup` only removes what `render` has
// mounted.
document.head.insertAdjacentHTML(
  'beforeend',
  '<meta name="velmo-service" content="https://service.example">',
);

// Restoring `fetch` keeps the responses of one test from answering the requests of the next.
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

const REMINDERS = [{ id: 'r', type: 'preset', value: 'onTime' }] as const;
/**
 * Card b is already checked but still has reminders, so a test can tell a skipped card from one
 * that was checked again.
 */
const CARDS = [
  {
    id: 'a',
    name: 'a',
    sectionId: 'todo',
    position: '7000',
    userReminders: REMINDERS,
    userRemindersUpdateTime: 1,
  },
  { id: 'b', name: 'b', sectionId: 'todo', position: '8000', userReminders: REMINDERS, isChecked: true },
  { id: 'c', name: 'c', sectionId: 'done', position: '8000' },
  { id: 'd', name: 'd', sectionId: 'orders', position: '8000' },
];

/**
 * The given records are spread last, so a test that passes `card` replaces the default cards
 * instead of adding to them.
 */
async function start(records: TestRecords = {}) {
  const { result, ...fakes } = await renderWithRecords(
    createCardRecords({ card: CARDS, ...records }),
    () => ({
      ...useSyncCards(),
      check: useUpdateCardsIsChecked(),
      move: useSyncMoveCards(),
      moveToBoard: useSyncCardsMoveToAnotherBoard(),
      tags: useSyncTags('studio'),
    }),
  );
  const getCard = (id: string) => fakes.sync.read().card.get(id) as CardRecord;
  const getNames = (sectionId: string) => result.current.cards.get(sectionId)?.map(({ name }) => name);
  return { ...fakes, result, getCard, getNames };
}

/** Responds to a duplication as the service does. */
function mockDuplication() {
  // The name and position come from the request, but the ID is fixed, so a test finds the copy as
  // "copy". A test that compares the requested IDs has to read them from the request bodies.
  return vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, init) => {
    const { card, targetSectionId } = JSON.parse(String(init?.body));
    return Response.json({ ...card, id: 'copy', sectionId: targetSectionId });
  });
}

test('checking removes the reminders, which unchecking restores, and checks the My Day entry of cards that were open', async () => {
  const entry = {
    referencedObjectType: MyDayReferencedObjectType.VELMO_CARD,
    status: MyDayEntryStatus.UNCHECKED,
  };
  const { result, getCard, sync, desktop } = await start({
    myDayEntry: ['a', 'c', 'd'].map((id, index) => ({
      ...entry,
      id: `day-${id}`,
      referencedObjectId: id,
      position: `800${index}`,
    })),
  });
  // Card b is already checked and "gone" isn't in the store. Neither may stop the others or be
  // written.
  await act(() => result.current.check(['a', 'b', 'c', 'gone'], true));
  expect(getCard('a')).toMatchObject({ isChecked: true, userReminders: null });
  expect(getCard('b')).toMatchObject({ dirty: 0, userReminders: REMINDERS });

  desktop.confirmWrites();
  // The service has accepted the change and raised the time to 2. Unchecking must still send the
  // reminders with their earlier time of 1.
  desktop.receive({ card: [CardRecord.create({ ...getCard('a'), userRemindersUpdateTime: 2, dirty: 0 })] });
  await act(() => result.current.check(['a'], false));
  // The service compares the earlier time with that of the last change.
  const restored = { userReminders: REMINDERS, userRemindersUpdateTime: 1 };
  expect(getCard('a')).toMatchObject({ isChecked: false, ...restored });
  // Checked entries move behind the open one, so day-d, which was last, comes first. The entry of
  // card a stays checked although the card has been unchecked since.
  const entries = [...sync.read().myDayEntry.values()].sort(Positioning2.comparePositionProperty);
  expect(entries.map(({ id, status }) => [id, status])).toEqual([
    ['day-d', MyDayEntryStatus.UNCHECKED],
    ['day-a', MyDayEntryStatus.CHECKED],
    ['day-c', MyDayEntryStatus.CHECKED],
  ]);
  // With equal positions the order above would depend on a tie-break instead of the positions
  // written.
  expect(new Set(entries.map(({ position }) => position)).size).toBe(3);
});

// Card a has an open item. Card c has only a checked item and an open one in a deleted checklist,
// neither of which counts.
test('only open items of existing checklists require a confirmation, and declining writes nothing', async () => {
  const { result, getCard, desktop } = await start({
    cardChecklist: [
      { id: 'open', cardId: 'a' },
      { id: 'finished', cardId: 'c' },
      { id: 'deleted', cardId: 'c', status: CardCheckListStatus.DELETED },
    ],
    checklistItem: [
      { id: '1', checklistId: 'open' },
      { id: '2', checklistId: 'finished', status: CardCheckListItemStatus.CHECKED },
      { id: '3', checklistId: 'deleted' },
    ],
  });
  render(<ModalRoot />, { wrapper: await createPageWrapper(desktop) });
  // No click follows, so this would not finish if a dialog opened.
  await act(() => result.current.check(['c'], true));
  expect(getCard('c').isChecked).toBe(true);

  // The handler is attached at once, so that the rejection is not reported as unhandled while the
  // test looks for the button.
  const declined = result.current.check(['d', 'a'], true).catch((error: Error) => error.message);
  fireEvent.click(await screen.findByRole('button', { name: 'Cancel' }));
  expect(await declined).toBe('Aborted by user');
  // Card d has no open items, but it was part of the declined call and must stay unwritten too.
  expect([getCard('a').dirty, getCard('d').dirty]).toEqual([0, 0]);
});

test('cards moved to a section go to its top and stay in the order of the board', async () => {
  const { result, getNames } = await start();
  act(() => result.current.move(['c', 'b', 'gone', 'a'], 'done'));
  expect(getNames('done')).toEqual(['a', 'b', 'c']);
});

test.each([
  ['a', 'todo', ['a', 'a #2', 'b']],
  ['b', 'todo', ['a', 'b', 'b #2']],
  ['a', 'done', ['a #2', 'c']],
  ['a', 'orders', ['a', 'd']],
])('duplicating %s into "%s" results in %j', async (id, sectionId, expected) => {
  mockDuplication();
  const { result, getCard, getNames } = await start();
  await act(() => result.current.duplicateCard(getCard(id), sectionId));
  expect(getNames(sectionId)).toEqual(expected);
});

test('duplicating a card again after a lost response requests the same copy, and then another one', async () => {
  const fetch = mockDuplication();
  // Only the first request fails this way. Later ones get the response of `mockDuplication`.
  fetch.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  const { result, getCard } = await start();
  // The failure is swallowed here so that the loop goes on to the next attempt.
  const duplicate = () => act(() => result.current.duplicateCard(getCard('a'), 'done').catch(() => {}));
  // The attempts run one after another, since the second may reuse the ID only once the first has
  // failed. The second succeeds, which ends the reuse, and the third asks for a new ID.
  for (let count = 0; count < 3; count += 1) await duplicate();
  const [lost, repeated, other] = fetch.mock.calls.map(([, init]) => JSON.parse(String(init?.body)).card.id);
  expect(repeated).toBe(lost);
  expect(other).not.toBe(lost);
});

test('the name of a copy stays within the limit', async () => {
  mockDuplication();
  const { result, getCard } = await start({
    card: [{ id: 'a', name: 'x'.repeat(CARD_TITLE_MAX_LENGTH), sectionId: 'todo' }],
  });
  await act(() => result.current.duplicateCard(getCard('a'), 'todo'));
  // The suffix takes three characters, so the original name gives up its last three and the copy
  // has exactly the maximum length.
  expect(getCard('copy').name).toBe(`${'x'.repeat(CARD_TITLE_MAX_LENGTH - 3)} #2`);
});

// The sync delivers new-a while the request is still running, and the response then contains an
// older copy of it. Only new-b may be added from the response.
test("the response to a move doesn't overwrite a card that a sync has already delivered", async () => {
  const { result, getCard, desktop } = await start();
  const moved = ['a', 'b'].map((name) => ({ id: `new-${name}`, name, sectionId: 'orders' }));
  const send = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    desktop.receive({ card: [CardRecord.create({ id: 'new-a', name: 'renamed', sectionId: 'orders' })] });
    return Response.json(moved);
  });
  await act(() => result.current.moveToBoard(['b', 'a'], 'orders'));
  // The cards were passed as b, a, but the request lists them in board order.
  expect(JSON.parse(String(send.mock.lastCall?.[1]?.body))).toMatchObject({ cardIds: ['a', 'b'] });
  expect(getCard('new-a')).toMatchObject({ name: 'renamed', dirty: 0 });
  expect(getCard('new-b')).toMatchObject({ name: 'b', pendingInitialSync: true });
});

test('a failed duplication stores nothing, and a failed tag deletion still hides the tag', async () => {
  // A response body can be read only once, so each request gets a new response.
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response('', { status: 403 }));
  const { result, getCard, getNames } = await start();
  await expect(result.current.duplicateCard(getCard('a'), 'todo')).rejects.toMatchObject({ status: 403 });
  expect(getNames('todo')).toEqual(['a', 'b']);

  await act(() => expect(result.current.tags.deleteTag('glaze')).rejects.toMatchObject({ status: 403 }));
  // The rejected request doesn't bring the tag back: "glaze" stays out of the list and only "kiln"
  // is left.
  expect(result.current.tags.sortedTagsList.map(({ id }) => id)).toEqual(['kiln']);
});

// The seven days run from 10 to 16 March, so 23:00 on the 16th still belongs to them and the 17th
// doesn't. A card without a due date appears only in the first list.
test.each([
  [false, 'undated today eighthDay lastNight', 'today lastNight'],
  [true, 'undated yesterday today checked eighthDay lastNight', 'yesterday today checked lastNight'],
])('with overdue and checked cards shown: %s, my cards are "%s"', async (isShown, all, nextSevenDays) => {
  const card = [
    { id: 'undated' },
    { id: 'yesterday', dueDate: '2027-03-09' },
    { id: 'today', dueDate: '2027-03-10' },
    { id: 'checked', dueDate: '2027-03-10', isChecked: true },
    { id: 'eighthDay', dueDate: '2027-03-17' },
    { id: 'lastNight', dueDate: new Date(2027, 2, 16, 23).toISOString() },
    { id: 'theirs', dueDate: '2027-03-10', owners: ['bo'] },
  ].map((fields) => ({ sectionId: 'todo', owners: ['ada'], ...fields }));
  // It is already 15:00, yet a card due today without a time must not count as overdue. Months
  // start at 0, so 2 is March.
  const query = { showOverdue: isShown, showChecked: isShown, now: new Date(2027, 2, 10, 15).getTime() };
  // The joined keys also check the order, which is that of the records and not of the due dates:
  // eighthDay precedes lastNight.
  const { result } = await renderWithRecords(createCardRecords({ card }), () =>
    [useSyncCardAssignedToMe(query), useSyncCardsInNextSevenDays(query)].map((cards) =>
      [...cards.keys()].join(' '),
    ),
  );
  expect(result.current).toEqual([all, nextSevenDays]);
});
