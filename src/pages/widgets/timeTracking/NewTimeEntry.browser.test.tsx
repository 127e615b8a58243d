import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { holdResponses, renderWithBoard } from '../../../../test/pages/renderCardPane';
import { NewTimeEntry } from './NewTimeEntry';

test('an added entry takes the focus to its button only if the user has not gone on', async () => {
  const { fetch } = await renderWithBoard(
    <>
      <NewTimeEntry cardId="card" boardId="spring" canChoosePerson={false} isOpenAtFirst onAdd={() => {}} />
      <input aria-label="Other" />
    </>,
  );
  const respond = holdResponses(fetch);
  await userEvent.fill(screen.getByRole('textbox', { name: 'Hours' }), '2');
  await userEvent.keyboard('{Enter}');
  const other = screen.getByRole('textbox', { name: 'Other' });
  other.focus();
  respond();
  const button = await screen.findByRole('button', { name: 'Add manually...' });
  expect(document.activeElement).toBe(other);

  await userEvent.click(button);
  await userEvent.fill(screen.getByRole('textbox', { name: 'Hours' }), '3');
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => document.activeElement?.textContent).toBe('Add manually...');
});
