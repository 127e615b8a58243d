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

/** Where the letter at this offset of the notes is drawn, from the corner of the notes. */
function getPlaceOf(offset: number): { x: number; y: number } {
  const lastText = notes().lastChild as Text;
  const range = document.createRange();
  range.setStart(lastText, offset - (NOTES.length - lastText.length));
  const { x, y, height } = range.getBoundingClientRect();
  const corner = notes().getBoundingClientRect();
  return { x: x - corner.x, y: y - corner.y + height / 2 };
}

test('a click in the text edits it there', async () => {
  render(<Notes initialValue={NOTES} />);
  const offset = NOTES.indexOf('fire');
  await userEvent.click(notes(), { position: getPlaceOf(offset) });
  expect(notes()).toBeInstanceOf(HTMLTextAreaElement);
  expect(document.activeElement).toBe(notes());
  expect((notes() as HTMLTextAreaElement).selectionStart).toBe(offset);

  await userEvent.keyboard('do not ');
  await userEvent.tab();
  expect(notes().textContent).toBe('See https://kiln.example/glaze and then do not fire it.');
  expect(screen.getByRole('link').textContent).toBe('https://kiln.example/glaze');
});

test('a click on a link follows it and edits nothing', async () => {
  render(<Notes initialValue={NOTES} />);
  const link = screen.getByRole('link');
  link.addEventListener('click', (event) => event.preventDefault());
  await userEvent.click(link);
  expect(screen.getByRole('link')).toBe(link);
});

test('Tab edits the text, and goes past its links', async () => {
  render(<Notes initialValue={NOTES} />);
  await userEvent.tab();
  expect(document.activeElement).toBeInstanceOf(HTMLTextAreaElement);
});

test('notes without a link are always an editable area', () => {
  render(<Notes initialValue="Three dips." />);
  expect(notes()).toBeInstanceOf(HTMLTextAreaElement);
});
