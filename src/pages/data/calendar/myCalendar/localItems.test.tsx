/*
 * Checks that items already arranged by day are created and grouped anew when the system's time
 * zone changes.
 */
import { act, renderHook } from '@testing-library/react';
import { useAtomValue } from 'jotai';
import { expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { cardsAssignedToMeByDayState, tasksByDayState } from './localItems';

test('cards and tasks follow a user who travels to another time zone', async () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  // 01:00 UTC is 02:00 on 4 January in Berlin, but 20:00 on 3 January in New York.
  const { wrapper } = await createStoreWrapper({
    card: [{ id: 'fair', owners: ['ada'], dueDate: '2027-01-04' }],
    task: [{ id: 'call', dueDate: Date.parse('2027-01-04T01:00Z') }],
  });
  const { result } = renderHook(
    () => ({ cards: useAtomValue(cardsAssignedToMeByDayState), tasks: useAtomValue(tasksByDayState) }),
    { wrapper },
  );
  expect([...result.current.tasks.slotted.keys()]).toEqual(['2027-01-04']);

  vi.stubEnv('TZ', 'America/New_York');
  // Changing the variable notifies nobody, so the focus event gives the app its occasion to notice
  // the new zone.
  act(() => window.dispatchEvent(new Event('focus')));
  const [fair] = result.current.cards.allDay;
  // A due date without a time means a day, so its start moves to the new local midnight.
  expect(fair?.startDateTime).toBe(new Date(2027, 0, 4).getTime());
  expect([...result.current.tasks.slotted.keys()]).toEqual(['2027-01-03']);
});
