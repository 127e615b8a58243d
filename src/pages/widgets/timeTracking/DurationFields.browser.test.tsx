/*
 * Types into the hours and minutes fields in a real browser and checks the last value passed to
 * `onChange`, which is in seconds. The mock never feeds a new `seconds` back, so the results rest
 * on the text that the fields keep themselves.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { DurationFields } from './DurationFields';

afterEach(cleanup);

test('90 minutes count as an hour and a half', async () => {
  const onChange = vi.fn();
  const { wrapper } = await createStoreWrapper({});
  render(<DurationFields seconds={0} onChange={onChange} />, { wrapper });
  await userEvent.fill(screen.getByRole('textbox', { name: /^minutes$/i }), '90');
  expect(onChange).toHaveBeenLastCalledWith(90 * 60);
});

// Each case starts from 3 h 20 min. A plain "2" keeps the old minutes (120 + 20 = 140), while
// "1.5" drops them (90). "1234" has one digit too many for the hours, so 0 is reported.
test.each([
  ['2', 140], // only the hours
  ['1:30', 90],
  ['1.5', 90],
  ['0,25', 15],
  ['1h 30m', 90],
  ['1 30', 90],
  ['90m', 90],
  ['45min', 45],
  ['45 minutes', 45],
  ['1h 30min', 90],
  ['2 hours', 120],
  ['٢', 140],
  // 0 can't be saved.
  ['1234', 0],
  ['1e5', 0],
  ['-3', 0],
])('typing %j replaces the old duration with %i minutes', async (text, minutes) => {
  const onChange = vi.fn();
  const { wrapper } = await createStoreWrapper({});
  render(<DurationFields autoFocus seconds={3 * 3600 + 20 * 60} onChange={onChange} />, { wrapper });
  await userEvent.keyboard(text);
  expect(onChange).toHaveBeenLastCalledWith(minutes * 60);
});

test.each([
  ['hours', '2', 2 * 60 + 20],
  ['minutes', '5', 3 * 60 + 5],
])('a click into the %s and typing %s replaces the number there', async (name, text, minutes) => {
  const onChange = vi.fn();
  const { wrapper } = await createStoreWrapper({});
  render(<DurationFields seconds={3 * 3600 + 20 * 60} onChange={onChange} />, { wrapper });
  const field = screen.getByRole('textbox', { name: new RegExp(`^${name}$`, 'i') });
  // The click lands at the left edge, away from the end-aligned digits, and typing must still
  // replace them.
  await userEvent.click(field, { position: { x: 2, y: 5 } });
  await userEvent.keyboard(text);
  expect(onChange).toHaveBeenLastCalledWith(minutes * 60);
});
