/*
 * Changes saved durations in timesheet rows and checks what happens once the response arrives. One
 * test has two rows in editing at once, to see that the first one's late response doesn't disturb
 * the second. The other answers with status 410 and expects a message as well as a reload.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { holdResponses, renderWithBoard } from '../../../../test/pages/renderCardPane';
import { TimeEntryRow } from './TimeEntryRow';

const HOUR = 3_600_000;

test('a saved duration leaves the focus in the entry that the user is changing by then', async () => {
  const renderRow = (id: string, hours: number) => (
    <TimeEntryRow
      canTrackTime
      canManageTimeTrackers
      entry={{ id, publicUserId: 'ada', cardId: 'card', startTime: 0, stopTime: hours * HOUR }}
      member={undefined}
      onChange={() => {}}
      onUnsavedChange={() => {}}
    />
  );
  const { fetch } = await renderWithBoard(
    <ul>
      {renderRow('first', 1)}
      {renderRow('second', 2)}
    </ul>,
  );
  // Holds the save of the first row until `respond` is called, so that both rows can be in editing
  // together.
  const respond = holdResponses(fetch);
  const getDurations = () => [...document.querySelectorAll<HTMLElement>('.TimeEntryRow__duration')];
  await userEvent.click(getDurations()[0] as HTMLElement);
  await userEvent.keyboard('3{Enter}');
  // The first row shows fields instead of its duration by now, so index 0 is the second row.
  await userEvent.click(getDurations()[0] as HTMLElement);
  const { activeElement: field } = document;
  expect(screen.getAllByRole('button', { name: 'Save' })).toHaveLength(2);

  respond();
  // One duration is back, which means that the first row has finished saving while the second is
  // still being edited.
  await waitFor(() => expect(getDurations()).toHaveLength(1));
  expect(document.activeElement).toBe(field);
  expect(field).toBeInstanceOf(HTMLInputElement);
});

test('a change of an entry that another member has deleted says so and loads the timesheet again', async () => {
  const onChange = vi.fn();
  const entry = { id: 'gone', publicUserId: 'ada', cardId: 'card', startTime: 0, stopTime: HOUR };
  const { fetch } = await renderWithBoard(
    <TimeEntryRow
      canTrackTime
      canManageTimeTrackers
      entry={entry}
      member={undefined}
      onChange={onChange}
      onUnsavedChange={() => {}}
    />,
  );
  fetch.mockImplementation(async () => new Response('{}', { status: 410 }));
  await userEvent.click(document.querySelector('.TimeEntryRow__duration') as HTMLElement);
  await userEvent.keyboard('3{Enter}');
  await screen.findByText('Another member has deleted this');
  // `onChange` is what makes the timesheet load again, so it has to be called although the save
  // failed.
  expect(onChange).toHaveBeenCalledOnce();
});
