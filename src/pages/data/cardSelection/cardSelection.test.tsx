import { act, cleanup, renderHook } from '@testing-library/react';
import { useAtomValue } from 'jotai';
import { afterEach, expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { createTeamRecords } from '../../../../test/pages/createTeamRecords';
import { cardDueDateFromString, cardRecordDueDateToString } from '../../../model/cards/cardDueDate';
import { BoardViewType } from '../../../model/enums/BoardViewType';
import { CardStatus } from '../../../model/enums/CardStatus';
import type { CardRecord } from '../../../model/records/CardRecord';
import { selectionAtom } from './cardSelectionAtoms';
import { useSelectedCardsOperations } from './useSelectedCardsOperations';
import { useSyncCardsMultiselection } from './useSyncCardsMultiselection';

afterEach(cleanup);

/** Creates the cards a, b and c with the given fields, and selects those whose letter is in `ids`. */
async function select(ids: string, fields: readonly Partial<CardRecord>[] = []) {
  const cards = [...'abc'].map((id, index) => ({ ...fields[index], id }));
  const { wrapper, sync } = await createStoreWrapper(createTeamRecords({ cards }));
  const { result, rerender } = renderHook(
    ({ boardId, view }) => ({
      ...useSyncCardsMultiselection(boardId, view),
      ...useSelectedCardsOperations(),
      selection: [...useAtomValue(selectionAtom)].join(''),
    }),
    { wrapper, initialProps: { boardId: 'plan', view: BoardViewType.Kanban } },
  );
  act(() => {
    result.current.setIsMultiselection(true);
    for (const id of ids) result.current.toggleCardSelection(id);
  });
  const read = <Name extends keyof CardRecord>(name: Name) =>
    cards.map(({ id }) => sync.read().card.get(id)?.[name]);
  return { result, rerender, read };
}

test.each([
  ['plan', BoardViewType.Table, 'ba'],
  ['plan', BoardViewType.Calendar, ''],
  ['shop', BoardViewType.Kanban, ''],
])('on the board %s in view %i, the selection becomes "%s"', async (boardId, view, selection) => {
  const { result, rerender } = await select('bcac');
  rerender({ boardId, view });
  expect(result.current).toMatchObject({ selection, isMultiselection: selection !== '' });
});

test('archiving ends the mode, and neither the archived cards nor later clicks come back with it', async () => {
  const { result, read } = await select('ab');
  act(() => result.current.archive());
  act(() => result.current.toggleCardSelection('c'));
  expect(result.current.isMultiselection).toBe(false);
  act(() => result.current.setIsMultiselection(true));
  expect(result.current.selection).toBe('');
  expect(read('status')).toEqual([CardStatus.ARCHIVED, CardStatus.ARCHIVED, CardStatus.ACTIVE]);
});

test('moved cards keep their order, however they were selected, and IDs of missing cards are skipped', async () => {
  const { result, read } = await select('bxca');
  act(() => result.current.updateSection('doing'));
  const [a = '', b = '', c = ''] = read('position').map(String);
  expect([read('sectionId'), a < b && b < c]).toEqual([['doing', 'doing', 'doing'], true]);
});

test.each([
  [['red'], ['green'], [['red', 'green'], ['red']]],
  [
    ['red', 'blue'],
    [],
    [
      ['red', 'blue'],
      ['red', 'blue'],
    ],
  ],
  [[], ['green'], [['green'], []]],
])('saving the shared tags %j and the partial tags %j gives %j', async (shared, partial, expected) => {
  const { result, read } = await select('ab', [
    { tags: ['red', 'green'] },
    { tags: ['red'] },
    { tags: ['blue'] },
  ]);
  act(() => result.current.updateTags(shared, partial));
  expect(read('tags')).toEqual([...expected, ['blue']]);
});

test.each([
  ['a due date keeps each start date', null, '2027-03-20', ['2027-03-01', '2027-03-10']],
  ['a due date on the start day keeps it', null, '2027-03-10', ['2027-03-01', '2027-03-10']],
  ['a start date after the new due date moves with it', null, '2027-03-05', ['2027-03-01', '2027-03-03']],
  ['a picked start date replaces both', '2027-03-15', '2027-03-20', ['2027-03-15', '2027-03-15']],
  ['clearing removes both dates', null, null, [null, null]],
])('with different start dates, %s', async (_, start, due, expectedStarts) => {
  const { result, read } = await select('ab', [
    { startDate: '2027-03-01', dueDate: '2027-03-12' },
    { startDate: '2027-03-10', dueDate: '2027-03-12' },
  ]);
  const parse = (text: string | null) => (text ? cardDueDateFromString(text) : null);
  act(() => result.current.updateDueDate({ startDate: parse(start), dueDate: parse(due) }));
  expect([read('startDate'), read('dueDate')]).toEqual([
    [...expectedStarts, null],
    [due, due, null],
  ]);
});

/** Returns a stored date with a local time. */
const march = (day: number, hour: number) =>
  cardRecordDueDateToString({ date: new Date(2027, 2, day, hour).getTime(), hasTime: true });

test.each([
  ['another day leaves each card its own time', '2027-03-20', [march(20, 9), march(20, 16)]],
  ['a chosen time is given to all', march(20, 12), [march(20, 12), march(20, 12)]],
])('with different times, %s', async (_, date, expected) => {
  const { result, read } = await select('ab', [{ dueDate: march(12, 9) }, { dueDate: march(12, 16) }]);
  act(() => result.current.updateDueDate({ startDate: null, dueDate: cardDueDateFromString(date) }));
  expect(read('dueDate')).toEqual([...expected, null]);
});

test('a mixed selection is checked first, and unchecked by the next toggle', async () => {
  const { result, read } = await select('ab', [{ isChecked: true }]);
  await act(() => result.current.toggleDone());
  expect(read('isChecked')).toEqual([true, true, false]);
  await act(() => result.current.toggleDone());
  expect(read('isChecked')).toEqual([false, false, false]);
});
