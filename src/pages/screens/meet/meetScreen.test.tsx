/*
 * Renders both Meet routes in one in-memory router over a prepared store, clicks the listed board
 * and checks the path where the redirect ends.
 */
import { render, screen } from '@testing-library/react';
import { MemoryRouter, Route, Routes, useLocation } from 'react-router';
import { expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { MainStageRoute } from './MainStageRoute';
import { SidePanelRoute } from './SidePanelRoute';

/**
 * Stands in for the board page: the catch-all route prints the path it was reached by.
 */
function Path() {
  return <output>{useLocation().pathname}</output>;
}

test('the side panel lists the boards that the user is a member of, and the main stage opens the chosen one', async () => {
  // Both boards belong to the space, but only 'spring/1' is among the user's boards. The slash in
  // its id also exercises the escaping.
  const { wrapper } = await createStoreWrapper({
    user: [{ id: 'ada', currentUserSpaces: ['studio'] }],
    space: [{ id: 'studio', name: 'Studio', currentUserBoards: { 'spring/1': {} } }],
    board: [
      { id: 'spring/1', name: 'Spring', spaceId: 'studio' },
      { id: 'secret', name: 'Secret', spaceId: 'studio' },
    ],
  });
  render(
    <MemoryRouter initialEntries={['/integrations/google-meet/side']}>
      <Routes>
        <Route path="/integrations/google-meet/side" element={<SidePanelRoute />} />
        <Route path="/integrations/google-meet/main" element={<MainStageRoute />} />
        <Route path="*" element={<Path />} />
      </Routes>
    </MemoryRouter>,
    { wrapper },
  );
  // Waits for the links to appear. An empty `others` proves that 'Secret' isn't listed.
  const [board, ...others] = await screen.findAllByRole('link');
  expect(others).toEqual([]);
  board?.click();
  // The slash must arrive as `%2F`, or the id would split into two path segments.
  await screen.findByText('/boards/spring%2F1');
});
