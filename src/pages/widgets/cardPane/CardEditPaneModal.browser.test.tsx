/*
 * Runs the dialog against a store whose open card disappears and later comes back.
 */
import { act, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { renderWithBoard } from '../../../../test/pages/renderCardPane';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { CardEditPaneModal } from './CardEditPaneModal';

/** Remembers the open card without the URL, as My Calendar does. */
function Opener() {
  // Starts with the card open. Once `deselectCard` has set null, a record that returns to the
  // store is no longer looked up.
  const [openId, setOpenId] = useState<string | null>('card');
  return (
    <CardEditPaneModal
      card={useSyncQueryModelById('card', openId)}
      analyticsSource="my_calendar"
      selectedTaskActivityId={false}
      toggleCardActivityDrawer={() => {}}
      deselectCard={() => setOpenId(null)}
    />
  );
}

test('a card that another member archives says so, and stays closed when it is restored', async () => {
  const { desktop, getCard } = await renderWithBoard(<Opener />);
  await screen.findByRole('dialog', { name: 'Glaze' });
  // Kept before the removal, so that the very same record can be put back later.
  const card = getCard();
  act(() => desktop.receive({}, { card: ['card'] }));
  await screen.findByText('The task Glaze was archived, moved or deleted');

  act(() => desktop.receive({ card: [card] }));
  // Waiting for the message to go comes first: it shows that the restored card has been processed,
  // so the missing dialog below means something.
  await expect.poll(() => screen.queryByText(/was archived/)).toBeNull();
  expect(screen.queryByRole('dialog')).toBeNull();
});
