import { fireEvent, screen, waitFor } from '@testing-library/react';
import { addDays, lightFormat, setDate, startOfWeek } from 'date-fns';
import { expect, onTestFinished, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createTeamRecords } from '../../../../../test/pages/createTeamRecords';
import { renderApplication } from '../../../../../test/pages/renderApplication';
// Compiling the screen on first use can take longer than a test waits for an element.
import '../MyCalendarRoute';

test('a card of several days stays as it is if it is put back on the day it was taken from', async () => {
  const tuesday = addDays(startOfWeek(setDate(new Date(), 15)), 2);
  const getDay = (offset: number) => lightFormat(addDays(tuesday, offset), 'yyyy-MM-dd');
  const cards = [{ id: 'Glaze', owners: ['ada'], startDate: getDay(0), dueDate: getDay(2) }];
  localStorage.setItem('myCalendar/timePeriodState/my_calendar', '"month"');
  onTestFinished(() => localStorage.clear());
  const { desktop } = await renderApplication(createTeamRecords({ cards }));
  await userEvent.keyboard('{Alt>}4{/Alt}');
  const title = await screen.findByRole('button', { name: 'Glaze' });
  const tile = title.closest('[data-item-id]') as HTMLElement;

  const { left, top, width } = tile.getBoundingClientRect();
  /** Drags the tile from its third day to a fraction of its width. */
  const dragTo = (end: number) => {
    const send = (type: string, x: number) =>
      fireEvent(tile, new PointerEvent(type, { bubbles: true, clientX: left + width * x, clientY: top + 8 }));
    send('pointerdown', 0.75);
    send('pointermove', end);
    send('pointerup', end);
  };
  dragTo(0.9);
  dragTo(0.5);
  const getWrites = () => desktop.written.flatMap(({ card }) => card ?? []);
  await waitFor(() => expect(getWrites()).not.toEqual([]));
  expect(getWrites()).toMatchObject([{ startDate: getDay(1), dueDate: getDay(3) }]);
});
