/*
 * Checks that stopping early drops the unfinished line: of "Milk", Enter and "Eg" only "Milk" and
 * its line break remain, and the "x" pressed afterwards is not collected.
 */
import { fireEvent } from '@testing-library/react';
import { expect, test } from 'vitest';
import { TypeAhead } from './TypeAhead';

const press = (...keys: readonly string[]) => {
  for (const key of keys) fireEvent.keyDown(document.body, { key });
};

test.each([
  ['Escape', () => press('Escape')],
  ['a click', () => fireEvent.pointerDown(document.body)],
])('after %s, it keeps only the lines that were submitted with Enter', (_, stop) => {
  const typeAhead = new TypeAhead();
  typeAhead.start();
  press(...'Milk', 'Enter', ...'Eg');
  stop();
  press('x');
  expect(typeAhead.take()).toBe('Milk\n');
});
