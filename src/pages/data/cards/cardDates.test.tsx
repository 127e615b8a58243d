/*
 * Tests that a card's start date, due date and recurrence stay consistent when one of them
 * changes. `start` puts a single card into a test store and returns the reschedule function,
 * together with readers that look into the store anew at each call. The table covers the corrected
 * dates, and the last test answers the dialog that guards a repeating card.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createCardRecords } from '../../../../test/pages/createCardRecords';
import { createPageWrapper } from '../../../../test/pages/createPageWrapper';
import { createRecurrence } from '../../../../test/pages/createRecurrence';
import { renderWithRecords } from '../../../../test/pages/renderWithRecords';
import type { CardRecord } from '../../../model/records/CardRecord';
import { ModalRoot } from '../../kit/modals/ModalRoot';
// The dialog is loaded on demand. Compiling it during a test can outlast the timeout on a busy machine.
import '../reminders/ConfirmSeriesEndModal';
import { createCard } from './cardUpdates';
import { useRescheduleCards } from './useRescheduleCards';

// A time zone set by one test would otherwise carry over to the next.
afterEach(() => {
  cleanup();
  vi.unstubAllEnvs();
});

const RECURRENCE = createRecurrence();

async function start(card: Partial<CardRecord>) {
  const records = createCardRecords({ card: [{ id: 'a', name: 'a', sectionId: 'todo', ...card }] });
  const { result, sync, desktop } = await renderWithRecords(records, useRescheduleCards);
  const getCard = () => sync.read().card.get('a') as CardRecord;
  const getDates = () => `${getCard().startDate} to ${getCard().dueDate}`;
  return { reschedule: result.current, desktop, getCard, getDates };
}

// Each row edits a card that runs from 8 to 12 March. Moving only its due date to 5 March shifts
// it by minus seven days, so the start goes from 8 to 1 March.
test.each([
  // It keeps its duration of five days.
  ['a due date before the start', { dueDate: '2027-03-05' }, '2027-03-01 to 2027-03-05'],
  ['a due date on the start day', { dueDate: '2027-03-08' }, '2027-03-08 to 2027-03-08'],
  // In Los Angeles it is still 7 March, and in the next row already 8 March.
  ['a due time on the day before', { dueDate: '2027-03-08T07:00Z' }, '2027-03-03 to 2027-03-08T07:00Z'],
  ['a due time on the start day', { dueDate: '2027-03-08T09:00Z' }, '2027-03-08 to 2027-03-08T09:00Z'],
  ['a start date after the due date', { startDate: '2027-03-13' }, 'null to 2027-03-12'],
  [
    'an earlier start and due date',
    { startDate: '2027-03-01', dueDate: '2027-03-05' },
    '2027-03-01 to 2027-03-05',
  ],
  ['no due date', { dueDate: null }, 'null to null'],
])('a card that gets %s starts before it is due', async (_, dates, expected) => {
  // The day of a due time depends on the zone, so the zone is fixed: 07:00 UTC on 8 March is 23:00
  // on 7 March here. That is five days before 12 March, which takes the start back to 3 March.
  vi.stubEnv('TZ', 'America/Los_Angeles');
  const { reschedule, getDates } = await start({ startDate: '2027-03-08', dueDate: '2027-03-12' });
  const edits = Object.entries(dates).map(
    ([key, value]) => ({ id: 'a', key: key as 'startDate' | 'dueDate', value }) as const,
  );
  await act(() => reschedule(edits));
  expect(getDates()).toBe(expected);
});

// A new card has no earlier dates to compare with, so the missing due date is filled in from the
// start date.
test('a new card with only a start date is due on that day', () => {
  const card = createCard({ name: 'a', sectionId: 'todo', startDate: '2027-03-08', cards: [] });
  expect(card).toMatchObject({ startDate: '2027-03-08', dueDate: '2027-03-08' });
});

test('a repeating card loses its due date only after a question, and its rule with it', async () => {
  const { reschedule, desktop, getCard } = await start({ dueDate: '2027-03-12', recurrence: RECURRENCE });
  render(<ModalRoot />, { wrapper: await createPageWrapper(desktop) });
  // Another date keeps the series, so no question is expected. If a dialog opened, this call would
  // wait for a click that doesn't come.
  await act(() => reschedule([{ id: 'a', key: 'dueDate', value: '2027-03-13' }]));
  expect(getCard()).toMatchObject({ dueDate: '2027-03-13', recurrence: RECURRENCE });

  const edits = [{ id: 'a', key: 'dueDate', value: null }] as const;
  // The promise stays pending until the dialog is answered, so it can be awaited only after the
  // click.
  const declined = reschedule(edits);
  fireEvent.click(await screen.findByRole('button', { name: 'Cancel' }));
  await declined;
  expect(getCard()).toMatchObject({ dueDate: '2027-03-13', recurrence: RECURRENCE });

  const accepted = reschedule(edits);
  fireEvent.click(await screen.findByRole('button', { name: 'OK' }));
  await act(() => accepted);
  expect(getCard()).toMatchObject({ dueDate: null, recurrence: null });
});
