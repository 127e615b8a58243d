/*
 * Tests the text area in a real browser, because its height, caret and undo history depend on
 * layout and native editing. `Field` plays the parent that owns the value, so each change goes
 * through `onChange` and comes back as a prop.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { DynamicTextArea, type DynamicTextAreaProps } from './DynamicTextArea';

afterEach(cleanup);

/**
 * The fixed width and font make line breaks predictable. `theme` and `value` come after the
 * spread, so a test can't override them.
 */
function Field({ value: initialValue, onChange, ...props }: DynamicTextAreaProps) {
  const [value, setValue] = useState(initialValue);
  return (
    <div style={{ width: 200, font: '16px/20px monospace' }}>
      <DynamicTextArea
        {...props}
        theme="MINIMAL"
        value={value}
        onChange={(text) => {
          setValue(text);
          onChange?.(text);
        }}
      />
    </div>
  );
}

const textArea = () => screen.getByRole<HTMLTextAreaElement>('textbox');

// The long placeholder must not make the empty field higher. Three lines are exactly `3 * line`
// only if the text area has no vertical padding or border of its own.
test('grows and shrinks with its text, and is one line high when empty', async () => {
  render(<Field value="" placeholder="A hint that is much longer than the one line there is room for" />);
  const line = textArea().offsetHeight;
  await userEvent.fill(textArea(), 'one\ntwo\nthree');
  expect(textArea().offsetHeight).toBe(3 * line);
  await userEvent.fill(textArea(), 'one');
  expect(textArea().offsetHeight).toBe(line);
});

// Ctrl+Enter is swallowed: it neither submits the form nor adds a line break.
test.each([
  ['{Enter}', 1],
  ['{Control>}{Enter}{/Control}', 0],
])('with isSingleLine, %s submits the form %i times', async (keys, times) => {
  // Without `preventDefault`, the submitted form would navigate away from the test page.
  const submit = vi.fn((event) => event.preventDefault());
  render(
    <form onSubmit={submit}>
      <Field value="Low bowls" isSingleLine />
      <button type="submit">Save</button>
    </form>,
  );
  await userEvent.click(textArea());
  await userEvent.keyboard(keys);
  expect(submit).toHaveBeenCalledTimes(times);
  expect(textArea().value).toBe('Low bowls');
});

// `disallowEnter` only concerns the key, so line breaks that arrive as text stay.
test.each([
  [{ isSingleLine: true }, 'one two'],
  [{ disallowEnter: true }, 'one\ntwo'],
])('with %o pasted lines become "%s"', async (props, expected) => {
  const onChange = vi.fn();
  render(<Field value="" onChange={onChange} {...props} />);
  await userEvent.fill(textArea(), 'one\ntwo');
  expect(onChange).toHaveBeenLastCalledWith(expected);
});

// The typed text arrives as eight separate changes, each rendered back into the field, yet a
// single Undo must remove them all.
test('Undo takes back in one step what was typed in one go', async () => {
  render(<Field value="Low bowls" />);
  await userEvent.click(textArea());
  await userEvent.keyboard(' in blue');
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(textArea().value).toBe('Low bowls');
  await userEvent.keyboard('{Control>}{Shift>}z{/Shift}{/Control}');
  expect(textArea().value).toBe('Low bowls in blue');
});

test('autoFocus puts the caret at the end of the text', () => {
  render(<Field value="Low bowls" autoFocus />);
  expect(document.activeElement).toBe(textArea());
  // "Low bowls" has nine characters, so 9 is the position after the last one.
  expect(textArea().selectionStart).toBe(9);
});
