/*
 * Checks which option the picker shows and which one a click selects.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { TogglePicker } from './TogglePicker';

afterEach(cleanup);

const OPTIONS = ['A', 'B', 'C'].map((value) => ({ value, label: `Option ${value}` }));

// C wraps around to A. A missing value counts as A, so B follows, while an unknown one has index
// -1 and leads to index 0, A.
test.each([
  ['B', 'Option B', 'C'],
  ['C', 'Option C', 'A'],
  [undefined, 'Option A', 'B'],
  ['gone', 'Option A', 'A'],
])('with value %s, shows "%s" and a click selects %s', (value, label, chosen) => {
  const onChange = vi.fn();
  render(<TogglePicker label="Choice" options={OPTIONS} value={value} onChange={onChange} />);
  fireEvent.click(screen.getByRole('button', { name: `Choice: ${label}` }));
  expect(onChange.mock.calls).toEqual([[chosen]]);
});
