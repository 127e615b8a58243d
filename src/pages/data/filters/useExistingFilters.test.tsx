/*
 * Checks that a filter entry disappears from the hook's result once the record behind it is
 * deleted or changed. Each test renders the hook against a store, expects the filters unchanged,
 * delivers a change through `desktop.receive` and compares again. The first comparison matters,
 * since it proves that the entry was kept while its record existed.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { createTeamRecords } from '../../../../test/pages/createTeamRecords';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import { BoardRecord } from '../../../model/records/BoardRecord';
import { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import { useExistingFilters } from './useExistingFilters';

afterEach(cleanup);

const RECORDS = {
  ...createTeamRecords({ cards: [] }),
  category: [{ id: 'home' }],
  customField: [{ id: 'price', boardId: 'plan' }],
  label: [{ id: 'blue' }],
  tag: [{ id: 'red', boardId: 'plan' }],
};

// The columns are the record kind, the record's ID, the filter's name and a placeholder option
// that has no record and must survive. `untagged_plan` covers the match by prefix, whereas
// `unlabeled` has to match exactly.
test.each([
  ['tag', 'red', 'tags', 'untagged_plan'],
  ['label', 'blue', 'labels', 'unlabeled'],
  ['category', 'home', 'categories', undefined],
  ['section', 'todo', 'sections', undefined],
])('the filter on a %s ends when it is deleted', async (kind, id, name, placeholder) => {
  const { wrapper, desktop } = await createStoreWrapper(RECORDS);
  const ids = placeholder ? [id, placeholder] : [id];
  const filters = { [name]: ids, dueDate: 'today' };
  const { result } = renderHook(() => useExistingFilters(filters), { wrapper });
  expect(result.current).toEqual(filters);
  act(() => desktop.receive({}, { [kind]: [id] }));
  // `['red', 'untagged_plan']` shrinks to `['untagged_plan']`, and `['home']` to an empty list.
  // `dueDate` passes through because its options are fixed.
  expect(result.current).toEqual({ ...filters, [name]: placeholder ? [placeholder] : [] });
});

test('the filter on a custom field ends when it is deleted, and that on a member when they leave the board', async () => {
  const { wrapper, desktop, sync } = await createStoreWrapper(RECORDS);
  // `price` is not a standard filter name, so the hook looks it up as a custom field ID.
  const filters = { price: '!empty', assignees: ['bob', 'unassigned'] };
  const { result } = renderHook(() => useExistingFilters(filters, 'plan'), { wrapper });
  expect(result.current).toEqual(filters);
  const board = BoardRecord.create({ ...sync.read().board.get('plan'), id: 'plan', members: {} });
  act(() => desktop.receive({ board: [board] }, { customField: ['price'] }));
  // `toEqual` ignores undefined properties, so this would also pass if the key `price` were
  // absent.
  expect(result.current).toEqual({ price: undefined, assignees: ['unassigned'] });
});

test('the filter on an option of a dropdown field ends when the option is deleted', async () => {
  // Reusing the ID `glaze` lets a second record replace the first with fewer options.
  const createField = (...options: string[]) =>
    CustomFieldRecord.create({
      id: 'glaze',
      boardId: 'plan',
      type: CustomFieldType.Dropdown,
      properties: { dropdownOptions: options.map((id) => ({ id, name: id })) },
    });
  const { wrapper, desktop } = await createStoreWrapper({
    ...RECORDS,
    customField: [createField('ash', 'celadon')],
  });
  const filters = { glaze: ['ash', 'celadon', 'unset'] };
  const { result } = renderHook(() => useExistingFilters(filters), { wrapper });
  expect(result.current).toEqual(filters);
  act(() => desktop.receive({ customField: [createField('celadon')] }));
  expect(result.current).toEqual({ glaze: ['celadon', 'unset'] });
});
