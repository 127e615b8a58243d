/*
 * Drives the menu in a browser by typing, clicking and pasting. A small parent component holds the
 * chosen guests, and a test can supply its own contact search to control when results arrive. The
 * outcome is read back from the rows that are marked as pressed, so the text left in the field
 * affects which guests a test can see.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { pasteText } from '../../../../../test/pages/pasteText';
import {
  type ContactSearch,
  ContactSearchContext,
} from '../../../data/calendar/contacts/ContactSearchContext';
import type { EventAttendee } from '../../../data/calendar/records/CalendarEventRecord';
import { PeopleMenu } from './PeopleMenu';

/**
 * The tests rely on this order: Ada is in the first row, and Dina comes right after Cleo.
 */
const contacts = ['Ada', 'Ben', 'Cleo', 'Dina'].map((name) => ({
  name,
  email: `${name.toLowerCase()}@example.com`,
}));

afterEach(cleanup);

/**
 * The menu doesn't keep the chosen guests itself. Without this state, a choice would never show up
 * in the rows.
 */
function Menu({ search }: { search: ContactSearch }) {
  const [value, setValue] = useState<readonly EventAttendee[]>([]);
  return (
    <ContactSearchContext value={search}>
      <PeopleMenu
        existingAttendees={[]}
        value={value}
        contacts={contacts}
        selfEmail={undefined}
        getImageUrl={() => null}
        onChange={setValue}
      />
    </ContactSearchContext>
  );
}

/**
 * Waits for the focus, because the tests send keys right afterwards. Unless a test passes a
 * search, no further contacts are found.
 */
async function openMenu(search: ContactSearch = async () => []) {
  const { wrapper } = await createStoreWrapper({});
  render(<Menu search={search} />, { wrapper });
  await expect.element(page.getByRole('textbox')).toHaveFocus();
}

/**
 * Returns names in the order of the rows, not of the invitations. A guest whom the current text
 * filters out is missing from the result.
 */
const readGuests = () =>
  screen.queryAllByRole('button', { pressed: true }).map((row) => row.querySelector('bdi')?.textContent);

test('a second click or Enter on a person removes them again instead of inviting a neighbour', async () => {
  await openMenu();
  // The first click invites Cleo and the second one removes them, provided that the row has stayed
  // in its place.
  await page.getByRole('button', { name: /^Cleo/ }).dblClick();
  expect(readGuests()).toEqual([]);
  // The clicks moved the highlight to Cleo, so one step down leads to Dina.
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect(readGuests()).toEqual(['Dina']);
  await userEvent.keyboard('{Enter}');
  expect(readGuests()).toEqual([]);
});

test('Enter invites the person whom the user has gone to, although other contacts arrive first', async () => {
  // Holds, for each searched text, the function that answers the search.
  const requests = new Map<string, (names: string[]) => void>();
  await openMenu(
    (text) =>
      new Promise((resolve) => {
        requests.set(text, (names) =>
          resolve(names.map((name) => ({ name, email: `${name}@found.example` }))),
        );
      }),
  );
  // Types the keys, waits until the text is searched and returns a function that delivers the
  // results. The old entry is deleted first, since the empty text may already have been searched
  // when the menu opened.
  const find = async (keys: string, text: string) => {
    requests.delete(text);
    await userEvent.keyboard(keys);
    await expect.poll(() => requests.has(text)).toBe(true);
    return (names: string[]) => requests.get(text)?.(names);
  };
  (await find('n', 'n'))(['Nora']);
  await screen.findByRole('button', { name: /^Nora/ });
  const respondLate = await find('{Backspace}', '');
  // Nora is still listed from the search for "n". Four steps lead from Ada past Ben, Cleo and Dina
  // to Nora, at index 4.
  await userEvent.keyboard('{ArrowDown>4/}');
  // Max now takes index 4 and Nora moves to 5. Enter must follow the address, not the index.
  respondLate(['Max', 'Nora']);
  await screen.findByRole('button', { name: /^Max/ });
  await userEvent.keyboard('{Enter}');
  expect(readGuests()).toEqual(['Nora']);
});

test('the keys that an input method uses to choose a word choose no person', async () => {
  await openMenu();
  const field = screen.getByRole('textbox');
  for (const key of ['ArrowDown', 'ArrowDown', 'Enter']) fireEvent.keyDown(field, { key, isComposing: true });
  expect(readGuests()).toEqual([]);
  // The highlight is still on the first row. Had the two arrow keys counted, this would invite
  // Cleo.
  await userEvent.keyboard('{Enter}');
  expect(readGuests()).toEqual(['Ada']);
});

test.each([
  ['an address that was typed when the user goes on', 'zoe@example.com', '', ['zoe@example.com']],
  ['a known address', 'cleo@example.com', '', ['Cleo']],
  ['several addresses with commas', 'cleo@example.com, zoe@example.com', '', ['Cleo', 'zoe@example.com']],
  ['an address that is the beginning of a known one', 'cleo@example.co,', '', ['cleo@example.co']],
  ['nobody whose name was only searched', 'cleo', '', []],
  ['nobody who was invited and removed again', 'cleo@example.com', '{Enter}{Enter}', []],
  ['nobody after Escape', 'zoe@example.com', '{Escape}', []],
])('invites %s', async (_, typed, keys, expected) => {
  await openMenu();
  await userEvent.keyboard(typed + keys);
  // Losing the focus is what invites a whole address that is still pending, so it comes after all
  // the keys.
  act(() => screen.getByRole('textbox').blur());
  expect(readGuests()).toEqual(expected);
});

test('several people are invited one after the other by typing, and a pasted list of recipients at once', async () => {
  await openMenu();
  // Enter selects the text in the field, so "din" replaces "be". Ben stays invited but isn't
  // listed under "din", which leaves only Dina to be read.
  await userEvent.keyboard('be{Enter}din{Enter}');
  expect(readGuests()).toEqual(['Dina']);
  await pasteText('Zoe Maas <zoe@example.com>; CLEO@example.com, ben@example.com');
  // An empty field lists everybody again. The unknown address comes last, as it is known only from
  // the chosen guests, and Ben isn't added twice.
  await userEvent.clear(screen.getByRole('textbox'));
  expect(readGuests()).toEqual(['Ben', 'Cleo', 'Dina', 'zoe@example.com']);
});
