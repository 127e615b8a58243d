/*
 * Exercises the select through `Select` with real mouse and keyboard input, since opening the
 * list, moving through it and returning the focus are the browser's work. `Field` keeps the value
 * in state, so a choice travels through `onChange` and back into the shown label, while a mock
 * records what the caller receives.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { SelectOption } from './BareSelect';
import { Select } from './Select';

afterEach(cleanup);

const OPTIONS = [
  { value: 1, label: 'First' },
  { value: 2, label: 'Second' },
  { value: 3, label: 'Third' },
];

function Field({
  initialValue,
  options = OPTIONS,
  onChange,
}: {
  initialValue: number | null;
  options?: SelectOption[];
  onChange: (value: string) => void;
}) {
  const [value, setValue] = useState(initialValue);
  return (
    <Select
      aria-label="Week"
      placeholder="Choose"
      options={options}
      value={value}
      onChange={(chosen) => {
        // The component passes strings, but options are compared strictly with the value. Storing
        // `'2'` instead of 2 would match no option and bring back the placeholder.
        setValue(Number(chosen));
        onChange(chosen);
      }}
    />
  );
}

const select = () => screen.getByRole<HTMLSelectElement>('combobox', { name: 'Week' });
/**
 * The label is rendered next to the `<select>`, not inside it, so it is read separately.
 */
const shownLabel = () => document.querySelector('.Select__labelContainer')?.textContent;

test('selecting with the mouse blurs the select', async () => {
  const onChange = vi.fn();
  render(<Field initialValue={null} onChange={onChange} />);
  expect(shownLabel()).toBe('Choose');
  await userEvent.click(select());
  await userEvent.click(screen.getByRole('option', { name: 'Second' }));
  expect(onChange.mock.calls).toEqual([['2']]);
  expect(shownLabel()).toBe('Second');
  // The blur happens a frame after the choice, hence the wait.
  await waitFor(() => expect(document.activeElement).toBe(document.body));
});

test('selecting with the keyboard keeps the focus', async () => {
  const onChange = vi.fn();
  render(<Field initialValue={1} onChange={onChange} />);
  select().focus();
  // Space opens the list, the arrow moves from the first option to the second, and Enter chooses
  // it.
  await userEvent.keyboard(' {ArrowDown}{Enter}');
  expect(onChange.mock.calls).toEqual([['2']]);
  expect(document.activeElement).toBe(select());
});

test('a value that matches no option shows the placeholder, and the first option can be chosen', async () => {
  const onChange = vi.fn();
  // 7 is not among the values 1 to 3. The disabled placeholder option is then the selected one,
  // which makes choosing the first option a real change.
  render(<Field initialValue={7} onChange={onChange} />);
  expect(shownLabel()).toBe('Choose');
  await userEvent.click(select());
  await userEvent.click(screen.getByRole('option', { name: 'First' }));
  expect(onChange.mock.calls).toEqual([['1']]);
});

test('an option is found by its first words, not only by the first', async () => {
  const countries = ['United Arab Emirates', 'United Kingdom', 'United States'];
  const onChange = vi.fn();
  // The index serves as the value, so "United Kingdom" is 1.
  const options = countries.map((label, value) => ({ value, label }));
  render(<Field initialValue={0} options={options} onChange={onChange} />);
  await userEvent.click(select());
  // From the space on, the component searches by itself: "united " leads to "United Arab
  // Emirates", and the added "k" moves on to "United Kingdom".
  await userEvent.keyboard('united k');
  // The search only moves the focus within the open list; nothing is chosen before Enter.
  expect(onChange).not.toHaveBeenCalled();
  await userEvent.keyboard('{Enter}');
  expect(onChange.mock.calls).toEqual([['1']]);
});

test('a long list opens with the selected option in view', async () => {
  const weeks = Array.from({ length: 50 }, (_, index) => ({ value: index, label: `Week ${index}` }));
  render(<Field initialValue={40} options={weeks} onChange={() => {}} />);
  await userEvent.click(select());
  const option = screen.getByRole('option', { name: 'Week 40' });
  await waitFor(() => {
    const { x, y, width, height } = option.getBoundingClientRect();
    // An option scrolled out of the list still has a rectangle, so the test checks which element
    // is actually displayed at its centre.
    expect(document.elementFromPoint(x + width / 2, y + height / 2)).toBe(option);
  });
});
