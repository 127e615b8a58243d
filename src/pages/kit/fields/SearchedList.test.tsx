/*
 * Checks what Enter in a search field does to the first match and to `onDone`. The table covers
 * which of the two is called after one key press, and the last test covers the selection that the
 * key leaves in the field.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { BareButton } from '../buttons/BareButton';
import { SearchedList } from './SearchedList';

afterEach(cleanup);

// The columns after the name are the query, attributes that override those of the first button,
// the expected clicks on it, the expected calls of `onDone`, and `isChanged`.
test.each<[string, string, object, number, number?, boolean?]>([
  ['chooses the first match', 'gla', {}, 1],
  ['chooses nothing before something has been typed', ' ', {}, 0],
  ['takes back no choice, but finishes', 'gla', { 'aria-checked': true }, 0, 1],
  ['finishes a changed choice in the empty field', '', {}, 0, 1, true],
  ['opens no menu of a row', 'gla', { 'aria-expanded': false }, 0],
])('Enter %s', (_, query, state, expected, expectedEnd = 0, isChanged = false) => {
  const onClick = vi.fn();
  const onDone = vi.fn();
  // The second button in the row throws when clicked, so the test also fails if Enter reaches past
  // the first one.
  render(
    <SearchedList query={query} onDone={onDone} isChanged={isChanged}>
      <input />
      <ul>
        <li>
          <BareButton role="checkbox" aria-checked={false} {...state} onClick={onClick} />
          <BareButton onClick={() => expect.unreachable()} />
        </li>
      </ul>
    </SearchedList>,
  );
  fireEvent.keyDown(screen.getByRole('textbox'), { key: 'Enter' });
  expect(onClick).toHaveBeenCalledTimes(expected);
  expect(onDone).toHaveBeenCalledTimes(expectedEnd);
});

test('after Enter has chosen a match, the next letters search for another one', () => {
  render(
    <SearchedList query="gla">
      <input defaultValue="gla" />
      <ul>
        <li>
          <BareButton>Glaze</BareButton>
        </li>
      </ul>
    </SearchedList>,
  );
  const field = screen.getByRole<HTMLInputElement>('textbox');
  // Starts with nothing selected, so the final selection can only come from Enter.
  field.setSelectionRange(3, 3);
  fireEvent.keyDown(field, { key: 'Enter' });
  expect([field.selectionStart, field.selectionEnd]).toEqual([0, 3]);
});
