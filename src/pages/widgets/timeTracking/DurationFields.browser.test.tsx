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

test('typing replaces the old hours', async () => {
  const onChange = vi.fn();
  const { wrapper } = await createStoreWrapper({});
  render(<DurationFields autoFocus seconds={3600} onChange={onChange} />, { wrapper });
  await userEvent.keyboard('2');
  expect(onChange).toHaveBeenLastCalledWith(2 * 3600);
});
