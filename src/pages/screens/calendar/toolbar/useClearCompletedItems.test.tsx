/*
 * Checks the hook against a store with one task and one card that should be archived, among others
 * that each miss a single condition. The hook's function is called once, then the records and the
 * announcement are examined.
 */
import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createTeamRecords } from '../../../../../test/pages/createTeamRecords';
import { renderWithRecords } from '../../../../../test/pages/renderWithRecords';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { useClearCompletedItems } from './useClearCompletedItems';

/**
 * Without a zone, both limits are local times, like the due time of the tasks.
 */
const START = new Date('2027-03-01T00:00');
const END = new Date('2027-03-31T23:59');

test('clearing archives what the user has completed in the shown days, but nothing of colleagues', async () => {
  // Qualifies as it stands; the variants below each change one field that should exclude them.
  const card = { isChecked: true, dueDate: '2027-03-10', owners: ['ada'] };
  // A task is due at a time in milliseconds, a card on a day given as a string, so both forms are
  // covered.
  const task = { title: 'Call', status: TaskStatus.CHECKED, dueDate: Date.parse('2027-03-10T12:00') };
  const records = {
    ...createTeamRecords({
      cards: [
        { ...card, id: 'own' },
        { ...card, id: 'open', isChecked: false },
        { ...card, id: 'april', dueDate: '2027-04-01' },
        { ...card, id: 'ofBob', owners: ['bob'] },
      ],
    }),
    task: [
      { ...task, id: 'done' },
      { ...task, id: 'unchecked', status: TaskStatus.UNCHECKED },
      { ...task, id: 'part', parentGlobalTaskId: 'unchecked' },
    ],
  };
  const { result, sync } = await renderWithRecords(records, () => useClearCompletedItems(START, END));
  act(() => result.current());
  // Renamed because card and task already name the base records above.
  const { card: cards, task: tasks } = sync.read();
  expect(
    [...cards.values()].filter(({ status }) => status === CardStatus.ARCHIVED).map(({ id }) => id),
  ).toEqual(['own']);
  expect([...tasks.values()].filter(({ status }) => status === TaskStatus.DONE).map(({ id }) => id)).toEqual([
    'done',
  ]);
  // The count adds both kinds: one task and one card.
  await screen.findByText('2 completed tasks cleared');
});
