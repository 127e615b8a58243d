import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { DurationFields } from './DurationFields';

test('90 minutes count as an hour and a half', async () => {
  const onChange = vi.fn();
  const { wrapper } = await createStoreWrapper({});
  render(<DurationFields seconds={0} onChange={onChange} />, { wrapper });
  await userEvent.fill(screen.getByRole('textbox', { name: /^minutes$/i }), '90');
  expect(onChange).toHaveBeenLastCalledWith(90 * 60);
});

test.each([
  ['2', 120],
  ['1:30', 90],
  ['1.5', 90],
  ['0,25', 15],
  ['1234', 123 * 60],
  ['1x', 60],
])('typing %j replaces the old hours with %i minutes', async (text, minutes) => {
  const onChange = vi.fn();
  const { wrapper } = await createStoreWrapper({});
  render(<DurationFields autoFocus seconds={3 * 3600} onChange={onChange} />, { wrapper });
  await userEvent.keyboard(text);
  expect(onChange).toHaveBeenLastCalledWith(minutes * 60);
});
