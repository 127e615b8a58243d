/*
 * Runs the card form in a browser against a test board, creates a card through it and then has the
 * card removed from outside. The form must explain the removal and close.
 */
import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderWithBoard } from '../../../../../test/pages/renderCardPane';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { CardFlow } from './CardFlow';

test('the form of a new card closes and says why when another member archives the card', async () => {
  const onClose = vi.fn();
  const onCardCreated = vi.fn<(card: CardRecord) => void>();
  const { desktop } = await renderWithBoard(
    <CardFlow
      ref={null}
      summary="Mix slip"
      onSummaryChange={() => {}}
      description=""
      onDescriptionChange={() => {}}
      renderContent={(content) => content}
      initialValues={{ sectionId: 'todo' }}
      onCardCreated={onCardCreated}
      onClose={onClose}
    />,
  );
  await userEvent.click(screen.getByDisplayValue('Mix slip'));
  // Leaving the title creates the card, since the initial values already name a section.
  await userEvent.tab();
  await expect.poll(() => onCardCreated.mock.lastCall).toBeDefined();
  act(() => {
    desktop.confirmWrites();
    // The id is made during creation, so it is taken from the recorded callback calls.
    desktop.receive({}, { card: onCardCreated.mock.calls.map(([{ id }]) => id) });
  });
  await screen.findByText('The task Mix slip was archived, moved or deleted');
  // Exactly one call also rules out a second close on a later render.
  expect(onClose).toHaveBeenCalledOnce();
});
