/*
 * Submits the form for new time entries against a mocked `fetch` and looks at what the user
 * notices and what is sent. The tests cover where the focus goes after a response, which entry ID
 * a repeated attempt carries, and whom an entry belongs to at first.
 */
import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { holdResponses, renderWithBoard } from '../../../../test/pages/renderCardPane';
import { NewTimeEntry } from './NewTimeEntry';

test('an added entry takes the focus to its button only if the user has not gone on', async () => {
  const { fetch } = await renderWithBoard(
    <>
      <NewTimeEntry
        cardId="card"
        boardId="spring"
        canChoosePerson={false}
        isOpenAtFirst
        onAdd={() => {}}
        onUnsavedChange={() => {}}
      />
      <input aria-label="Other" />
    </>,
  );
  // Held only after rendering, so that just the request for adding the entry waits for `respond`.
  const respond = holdResponses(fetch);
  await userEvent.fill(screen.getByRole('textbox', { name: 'Hours' }), '2');
  await userEvent.keyboard('{Enter}');
  const other = screen.getByRole('textbox', { name: 'Other' });
  // Moves on while the request is still running. The form then closes without having the focus, so
  // the button must not take it.
  other.focus();
  respond();
  const button = await screen.findByRole('button', { name: 'Add manually...' });
  expect(document.activeElement).toBe(other);

  // This time the focus stays in the form. It is lost when the form disappears, and the button has
  // to pick it up.
  await userEvent.click(button);
  await userEvent.fill(screen.getByRole('textbox', { name: 'Hours' }), '3');
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => document.activeElement?.textContent).toBe('Add manually...');
});

test('adding an entry again after a lost response sends the same ID, and a changed entry another one', async () => {
  const { fetch } = await renderWithBoard(
    <NewTimeEntry
      cardId="card"
      boardId="spring"
      canChoosePerson={false}
      isOpenAtFirst
      onAdd={() => {}}
      onUnsavedChange={() => {}}
    />,
  );
  // Every request fails from here on, as if the connection had dropped. The form therefore stays
  // open and can be submitted again.
  fetch.mockRejectedValue(new TypeError('Failed to fetch'));
  fetch.mockClear();
  // The second "2" leaves person, day and duration as they were, so the ID is kept. "3" changes
  // the duration from 7200 to 10,800 seconds, which calls for a new ID.
  for (const hours of ['2', '2', '3']) {
    const attempts = fetch.mock.calls.length;
    await userEvent.fill(screen.getByRole('textbox', { name: 'Hours' }), hours);
    await userEvent.keyboard('{Enter}');
    await expect.poll(() => fetch.mock.calls.length).toBe(attempts + 1);
    // The form ignores a submit while it is sending, so the next round has to wait until the
    // button is no longer busy.
    await expect.poll(() => screen.getByRole('button', { name: 'Add' }).ariaBusy).not.toBe('true');
  }
  const [lost, repeated, other] = fetch.mock.calls.map(([, init]) => JSON.parse(String(init?.body)).entryId);
  expect(repeated).toBe(lost);
  expect(other).not.toBe(lost);
});

test("a new entry in a colleague's row is the colleague's, unless they have left the board", async () => {
  const { fetch } = await renderWithBoard(
    ['cy', 'gone'].map((personId) => (
      <NewTimeEntry
        key={personId}
        cardId="card"
        boardId="spring"
        canChoosePerson
        firstPersonId={personId}
        isOpenAtFirst
        onAdd={() => {}}
        onUnsavedChange={() => {}}
      />
    )),
  );
  // Drops the calls made while rendering, so that the two counted below are the added entries.
  fetch.mockClear();
  for (const field of screen.getAllByRole('textbox', { name: 'Hours' })) {
    await userEvent.fill(field, '1');
    await userEvent.keyboard('{Enter}');
  }
  await expect.poll(() => fetch.mock.calls.length).toBe(2);
  // "cy" is found among the board's members and is kept. "gone" is not, so that entry falls back
  // to the user, "ada".
  expect(fetch.mock.calls.map(([, init]) => JSON.parse(String(init?.body)))).toMatchObject([
    { memberPuid: 'cy' },
    { memberPuid: 'ada' },
  ]);
});
