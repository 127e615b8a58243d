/*
 * Runs the hooks for boards and their contents against a store filled with test records and checks
 * what they return after edits. Each test gives `renderWithRecords` the records and a callback
 * that gathers the hooks under test. Functions are taken from `result.current` before an `act`,
 * but values must be read from it again afterwards, since a new render replaces them. The expected
 * positions show how new records are spaced: the first in a list gets 8000 and the following ones
 * 4 more each.
 */
import { act, cleanup } from '@testing-library/react';
import { useAtomValue } from 'jotai';
import { afterEach, expect, test } from 'vitest';
import { renderWithRecords } from '../../../../test/pages/renderWithRecords';
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import { BoardStatus } from '../../../model/enums/BoardStatus';
import { CardStatus } from '../../../model/enums/CardStatus';
import { CustomViewStatus } from '../../../model/enums/CustomViewStatus';
import { GroceryCardStatus } from '../../../model/enums/GroceryCardStatus';
import { useSyncCards } from '../cards/useSyncCards';
import { cardChecklistSelectors } from '../checklists/cardChecklistSelectors';
import { useSyncCreateCardChecklist } from '../checklists/useSyncCreateCardChecklist';
import { useSyncCreateChecklistItem } from '../checklists/useSyncCreateChecklistItem';
import { customFieldSelectors } from '../customFields/customFieldSelectors';
import { useSyncCreateCustomFieldValue } from '../customFields/useSyncCreateCustomFieldValue';
import { useSyncCustomViews } from '../customViews/useSyncCustomViews';
import { useCustomViewFilter } from '../filters/useCustomViewFilter';
import { groceryCardsState, grocerySectionsState } from '../grocery/grocerySelectors';
import { useSyncClearCompletedGroceryCards } from '../grocery/useSyncClearCompletedGroceryCards';
import { useSyncCreateGroceryCard } from '../grocery/useSyncCreateGroceryCard';
import { useSyncMoveGroceryCard } from '../grocery/useSyncMoveGroceryCard';
import { useSyncBoardSortedMembers } from '../members/useSyncBoardSortedMembers';
import { useSyncSections } from '../sections/useSyncSections';
import { useSyncBoards } from './useSyncBoards';
import { useSyncQueryActiveBoardById } from './useSyncQueryActiveBoardById';

afterEach(cleanup);

/**
 * An undefined collection gives an empty list, so a missing map entry shows up as a failed
 * comparison and not as an exception. A null name is kept, which the test of the member order
 * relies on.
 */
const names = (records: Iterable<{ name?: string | null }> = []) => Array.from(records, ({ name }) => name);

test('lists the boards that are neither archived nor left, and opens only those in the user’s workspaces', async () => {
  // Each ID names the reason for its case. 'archived' is still marked true in `currentUserBoards`,
  // so only its status can exclude it, and 'early' belongs to a workspace that is not among the
  // records.
  const boards = ['mine', 'left', 'archived', 'early'];
  const { result } = await renderWithRecords(
    {
      user: [{ id: 'ada', currentUserSpaces: ['team'] }],
      space: [{ id: 'team', currentUserBoards: { mine: true, left: false, archived: true } }],
      board: boards.map((id) => ({
        id,
        name: id,
        spaceId: id === 'early' ? 'unknown' : 'team',
        status: id === 'archived' ? BoardStatus.ARCHIVED : BoardStatus.ACTIVE,
      })),
    },
    () => ({ ...useSyncBoards(), opened: boards.flatMap((id) => useSyncQueryActiveBoardById(id) ?? []) }),
  );
  const { syncBoards, boards: bySpace, opened } = result.current;
  // The lists are, in order, all listed boards, those grouped under 'team' and those that could be
  // opened. 'early' is only in the first, because its workspace is unknown.
  expect([syncBoards.values(), bySpace.get('team')?.values(), opened].map(names)).toEqual([
    ['mine', 'early'],
    ['mine'],
    ['mine'],
  ]);
});

test('sections, cards, checklists and items created in one batch keep their creation order', async () => {
  // The cards' names double as their IDs, so the checklist selector can be bound to 'first' before
  // that card exists.
  const { result } = await renderWithRecords({ board: [{ id: 'plan' }] }, () => ({
    ...useSyncSections(),
    ...useSyncCards(),
    sizes: useSyncBoards().boardsSizes,
    createChecklist: useSyncCreateCardChecklist(),
    createItem: useSyncCreateChecklistItem(),
    checklists: useAtomValue(cardChecklistSelectors.withItemsByCardId('first')),
  }));
  const { createSection, createCard, createChecklist, createItem, updateCards } = result.current;
  // All functions come from the render before the batch. Each creation must still take account of
  // the records added just before it, or 'Done' would get 8000 like 'Open' instead of 8004.
  act(() => {
    const sectionId = createSection('plan', 'Open').id;
    createSection('plan', 'Done');
    for (const name of ['first', 'second', 'third']) createCard({ id: name, name, sectionId });
    // 'second' took position 8004 when it was created. Archiving it removes it from the list and
    // the board's size, but 'third' keeps 8008, so the gap stays.
    updateCards([{ id: 'second', key: 'status', value: CardStatus.ARCHIVED }]);
    const checklistId = createChecklist({ cardId: 'first', name: 'Tools' }).id;
    createChecklist({ cardId: 'first', name: 'Paint' });
    for (const name of ['Brush', 'Ladder']) createItem({ checklistId, name });
  });
  const { sections, cards, sizes, checklists } = result.current;
  const describe = (records: readonly { name: string; position: string | null }[] = []) =>
    records.map(({ name, position }) => `${name} ${position}`);
  expect(describe(sections.get('plan'))).toEqual(['Open 8000', 'Done 8004']);
  // Only one group is expected: the section 'Done' has no cards and contributes no empty list.
  expect([...cards.values()].map(describe)).toEqual([['first 8000', 'third 8008']]);
  expect(sizes.get('plan')).toBe(2);
  // Positions are counted per parent. 'Brush' starts at 8000 within 'Tools', and 'Ladder' follows
  // at 8004, independently of the checklists' own positions.
  expect(checklists.map(({ checklist, items }) => describe([checklist, ...items]))).toEqual([
    ['Tools 8000', 'Brush 8000', 'Ladder 8004'],
    ['Paint 8004'],
  ]);
});

test('sorts members with the current user first, then by name, and unnamed members last', async () => {
  // The input order and the IDs both disagree with the expected result. 'Zoe' would be last by
  // name, so her first place shows the rule for the current user, and the unnamed member comes
  // first here but must end up last.
  const users = [
    ['x', null],
    ['b', 'bob'],
    ['ada', 'Zoe'],
    ['c', 'Cleo'],
    ['a', 'Anna'],
  ] as const;
  const permissionLevel = BoardPermissionLevel.MEMBER;
  const members = Object.fromEntries(
    users.map(([id, name]) => [id, { publicUserId: id, name, email: '', permissionLevel }]),
  );
  const { result } = await renderWithRecords({ board: [{ id: 'plan', members }] }, () =>
    useSyncBoardSortedMembers('plan'),
  );
  // 'bob' stands between 'Anna' and 'Cleo', so case must not count: a plain comparison of
  // character codes would put the lower-case name after 'Cleo'.
  expect(names(result.current.sortedBoardMembers)).toEqual(['Zoe', 'Anna', 'bob', 'Cleo', null]);
});

test('a grocery section appears with its first item and disappears with its last', async () => {
  // The board 'other' gets the same section and checked item as 'shop', so that a change reaching
  // beyond the given board would be noticed.
  const { result, sync } = await renderWithRecords(
    {
      grocerySection: ['shop', 'other'].map((id) => ({
        id,
        groceryBoardId: id,
        groceryCategoryId: 3,
        name: 'Fruit',
      })),
      groceryCard: ['shop', 'other'].map((id) => ({
        id,
        grocerySectionId: id,
        status: GroceryCardStatus.Checked,
      })),
    },
    () => ({
      create: useSyncCreateGroceryCard(),
      move: useSyncMoveGroceryCard(),
      clear: useSyncClearCompletedGroceryCards(),
      sections: useAtomValue(grocerySectionsState.byBoardId('shop')).sorted,
      items: useAtomValue(groceryCardsState.byBoardId('shop')).list,
    }),
  );
  const { create, move, clear } = result.current;
  const add = (name: string, categoryId: number, categoryName: string) =>
    create({ boardId: 'shop', name, categoryId, categoryName }).id;
  // Two items share category 12 and must end up in one 'Dairy' section, not two. Only the ID of
  // the soap is needed later.
  const [, , soap = ''] = await act(async () => [
    add('Milk', 12, 'Dairy'),
    add('Butter', 12, 'Dairy'),
    add('Soap', 0, 'Other'),
  ]);
  // The order follows the category IDs 0, 3 and 12. It is neither alphabetical nor the order of
  // creation.
  expect(names(result.current.sections)).toEqual(['Other', 'Fruit', 'Dairy']);

  act(() => {
    // Moving the soap empties 'Other', and clearing the one checked item empties 'Fruit'. The
    // count is 1 because the checked item of the other board is not included.
    move(soap, null, 12, 'Dairy');
    expect(clear('shop')).toBe(1);
  });
  expect(names(result.current.sections)).toEqual(['Dairy']);
  // The moved soap lands behind the two items already in 'Dairy', 4 after the butter's 8004.
  expect(result.current.items.map(({ name, position }) => `${name} ${position}`)).toEqual([
    'Milk 8000',
    'Butter 8004',
    'Soap 8008',
  ]);
  // The other board's checked item must survive the clearing of 'shop'.
  expect(sync.read().groceryCard.get('other')?.status).toBe(GroceryCardStatus.Checked);
});

test('a custom view stores its filters and applies only its boards’ fields; unknown view types are hidden', async () => {
  // The deleted view shares this metadata with the visible one, so its status alone must hide it.
  // 'newer' is hidden because of its type.
  const metadata = { type: 'PEOPLE', boardsIds: ['plan'] };
  const { result, sync } = await renderWithRecords(
    {
      userCustomView: [
        { id: 'view', metadata },
        { id: 'newer', metadata: { type: 'GANTT' } },
        { id: 'deleted', metadata, status: CustomViewStatus.DELETED },
      ],
      customField: ['plan', 'other'].map((boardId) => ({ id: `${boardId} field`, boardId })),
    },
    () => ({
      views: useSyncCustomViews().sortedCustomViews,
      filter: useCustomViewFilter('view'),
      createValue: useSyncCreateCustomFieldValue(),
      value: useAtomValue(customFieldSelectors.valueByCardIdAndFieldId(['card', 'plan field'])),
    }),
  );
  expect(result.current).toMatchObject({ views: [{ id: 'view' }], value: null });
  const { filter, createValue } = result.current;
  act(() => {
    filter.toggleAssignee('bob');
    // The updater spreads `current`, so 'bob' from the line before survives only if the updater
    // receives the state after that toggle and not the state of the last render.
    filter.setFilters((current) => ({ ...current, 'plan field': 'blue', 'other field': 'red' }));
    createValue({ cardId: 'card', customFieldId: 'plan field', value: 'blue' });
  });
  // The stored metadata must keep its type and board IDs when the filters are added.
  // `toMatchObject` ignores further keys of the payload.
  expect(sync.read().userCustomView.get('view')?.metadata).toMatchObject({
    ...metadata,
    filterPayload: { assignees: ['bob'] },
  });
  // Both fields were set, but 'other field' belongs to a board that the view's `boardsIds` doesn't
  // list, so only 'plan field' is applied.
  expect(result.current.filter.readonlyFilterState.payload.customFields).toEqual(
    new Map([['plan field', 'blue']]),
  );
  expect(result.current.value).toMatchObject({ value: 'blue', dirty: 1 });
  // Another member who has not seen this value creates the same record.
  act(() => void createValue({ cardId: 'card', customFieldId: 'plan field', value: 'red' }));
  // A second creation for the same card and field must end up in the existing record, so the count
  // stays at 1.
  expect(sync.read().customFieldValue.size).toBe(1);
});
