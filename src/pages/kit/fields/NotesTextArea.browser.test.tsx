/*
 * Tests the notes field in a real browser, since the cases depend on laid-out text, real clicks
 * and the Tab order. `Notes` holds the value as a parent would. `notes()` looks the field up again
 * at each call, because the preview and the text area are different elements with the same role
 * and name.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { NotesTextArea } from './NotesTextArea';

afterEach(cleanup);

const NOTES = 'See https://kiln.example/glaze and then fire it.';

function Notes({ initialValue }: { initialValue: string }) {
  const [value, setValue] = useState(initialValue);
  return <NotesTextArea placeholder="Notes" value={value} onChange={setValue} />;
}

const notes = () => screen.getByRole('textbox', { name: 'Notes' });

/** Returns the position of the character at `offset`, relative to the field's top left corner. */
function getCharacterPosition(offset: number): { x: number; y: number } {
  const lastText = notes().lastChild as Text;
  const range = document.createRange();
  // The range counts from the start of the text node after the link, not from the start of the
  // notes. For "fire", offset 40 of 48 becomes 40 - (48 - 18) = 10.
  range.setStart(lastText, offset - (NOTES.length - lastText.length));
  const { x, y, height } = range.getBoundingClientRect();
  const corner = notes().getBoundingClientRect();
  return { x: x - corner.x, y: y - corner.y + height / 2 };
}

test('a click in the text starts editing with the caret at that position', async () => {
  render(<Notes initialValue={NOTES} />);
  const offset = NOTES.indexOf('fire');
  await userEvent.click(notes(), { position: getCharacterPosition(offset) });
  expect(notes()).toBeInstanceOf(HTMLTextAreaElement);
  expect(document.activeElement).toBe(notes());
  expect((notes() as HTMLTextAreaElement).selectionStart).toBe(offset);

  await userEvent.keyboard('do not ');
  // Leaving the text area brings back the preview, and the link exists only there.
  await userEvent.tab();
  expect(notes().textContent).toBe('See https://kiln.example/glaze and then do not fire it.');
  expect(screen.getByRole('link').textContent).toBe('https://kiln.example/glaze');
});

test('a click on a link does not start editing', async () => {
  render(<Notes initialValue={NOTES} />);
  const link = screen.getByRole('link');
  link.addEventListener('click', (event) => event.preventDefault());
  await userEvent.click(link);
  // Getting the same element again shows that the preview was not replaced by a text area.
  expect(screen.getByRole('link')).toBe(link);
});

test('tabbing into the field starts editing instead of focusing a link', async () => {
  render(<Notes initialValue={NOTES} />);
  await userEvent.tab();
  expect(document.activeElement).toBeInstanceOf(HTMLTextAreaElement);
});

test('notes without a link always render as a text area', () => {
  render(<Notes initialValue="Three dips." />);
  expect(notes()).toBeInstanceOf(HTMLTextAreaElement);
});
