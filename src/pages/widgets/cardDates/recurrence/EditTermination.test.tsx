/*
 * Checks that the controls for ending a series are named after their subject, with different
 * accessible names for a card and an event.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { EditTermination } from './EditTermination';

// Without this the second case would also find the radios of the first one, four instead of two.
afterEach(cleanup);

test.each([
  [
    'card',
    'Task never ends',
    ['Set repeat task ends on by date', 'Set repeat task ends on by number of occurrences'],
  ],
  ['event', 'Never ends', ['Ends on', 'Ends after']],
] as const)('the end of a repeating %s is named after it', async (subject, never, choices) => {
  const { wrapper } = await createStoreWrapper({});
  // The type must not be null, because the radios are rendered only for a series that ends.
  const end = { terminationType: 'date', terminationDate: null, occurrences: 2 } as const;
  render(<EditTermination subject={subject} end={end} onChange={() => {}} />, { wrapper });
  // This is a check in itself, as getByRole throws when no switch has that name.
  screen.getByRole('switch', { name: never });
  expect(screen.getAllByRole('radio').map((radio) => radio.getAttribute('aria-label'))).toEqual(choices);
});
