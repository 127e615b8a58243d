import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { isValidEmail } from '../fields/isValidEmail';
import { ChipsList, type ChipsListProps } from './ChipsList';
import { ChipsListAddKeyCodes } from './chipAddKeys';

afterEach(cleanup);

const { ENTER_KEYCODE, SPACE_KEYCODE, COMMA } = ChipsListAddKeyCodes;

function Invitations(props: Partial<ChipsListProps>) {
  const [values, setValues] = useState<readonly string[]>([]);
  return (
    <ChipsList
      validateValue={isValidEmail}
      addActionKeys={[ENTER_KEYCODE, COMMA, SPACE_KEYCODE]}
      {...props}
      values={values}
      onAdd={(value) => setValues((current) => [...current, value])}
      onDelete={(value) => setValues((current) => current.filter((other) => other !== value))}
    />
  );
}

const input = () => screen.getByRole<HTMLInputElement>('textbox');
const getChips = () => screen.queryAllByRole('button').map((chip) => chip.textContent);

function type(text: string, keyCode: number): boolean {
  fireEvent.change(input(), { target: { value: text } });
  return fireEvent.keyDown(input(), { keyCode });
}

function paste(text: string): void {
  fireEvent.paste(input(), { clipboardData: { getData: () => text } });
}

test('an add key turns the typed text into a chip', () => {
  render(<Invitations />);
  expect(type('', SPACE_KEYCODE)).toBe(false);
  expect(getChips()).toEqual([]);
  type(' ilse@kiln.example ', SPACE_KEYCODE);
  expect(getChips()).toEqual(['ilse@kiln.example']);
  expect(input().value).toBe('');
});

test('invalid text stays in the field and shakes the list', () => {
  render(<Invitations />);
  type('ilse@kiln', COMMA);
  expect(getChips()).toEqual([]);
  expect(input().value).toBe('ilse@kiln');
  expect(input().getAttribute('aria-invalid')).toBe('true');
  const list = screen.getByRole('list');
  expect(list.className).toContain('ChipsList--isShaking');
  fireEvent.animationEnd(list);
  expect(list.className).not.toContain('ChipsList--isShaking');
});

test.each([
  ['a@kiln.example\r\nb@kiln.example', [COMMA], ['a@kiln.example', 'b@kiln.example']],
  ['a@kiln.example, b@kiln.example; no', [COMMA, SPACE_KEYCODE], ['a@kiln.example']],
  ['nobody', [COMMA], []],
])('pasting %j with the add keys %j creates the chips %j', (text, addActionKeys, chips) => {
  render(<Invitations addActionKeys={addActionKeys} />);
  paste(text);
  expect(getChips()).toEqual(chips);
});

test('Backspace focuses the last chip; a second Backspace deletes it and focuses the field', () => {
  render(<Invitations />);
  paste('a@kiln.example,b@kiln.example');
  fireEvent.keyDown(input(), { key: 'Backspace' });
  const chip = screen.getByRole('button', { name: 'b@kiln.example' });
  expect(document.activeElement).toBe(chip);
  fireEvent.keyDown(chip, { key: 'Backspace' });
  expect(getChips()).toEqual(['a@kiln.example']);
  expect(document.activeElement).toBe(input());
});

test('a letter typed while a chip has the focus goes into the field, but a separator does not', () => {
  render(<Invitations />);
  paste('a@kiln.example');
  const chip = screen.getByRole('button');
  chip.focus();
  fireEvent.keyDown(chip, { key: ',', keyCode: COMMA });
  expect(document.activeElement).toBe(chip);
  fireEvent.keyDown(chip, { key: 'b', keyCode: 66 });
  expect(document.activeElement).toBe(input());
});

test('with addOnBlur, blurring the field adds the typed text as a chip', () => {
  const onTextFieldUpdate = vi.fn();
  render(<Invitations addOnBlur onTextFieldUpdate={onTextFieldUpdate} />);
  fireEvent.change(input(), { target: { value: 'a@kiln.example' } });
  fireEvent.blur(input());
  expect(getChips()).toEqual(['a@kiln.example']);
  expect(onTextFieldUpdate.mock.calls).toEqual([['a@kiln.example'], ['']]);
});
