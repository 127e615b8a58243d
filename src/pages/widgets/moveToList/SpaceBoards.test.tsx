/*
 * Renders `SpaceBoards` on stores with different boards and checks which reason it gives for an
 * empty choice.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { createTeamRecords } from '../../../../test/pages/createTeamRecords';
import { SpaceBoards } from './SpaceBoards';

// `screen` searches the whole document, so the output of one case must be gone before the next.
afterEach(cleanup);

const RECORDS = createTeamRecords();

test.each([
  ['only one that the user can view', ['news'], 'You do not have the permission'],
  ['only one without sections', ['empty', 'news'], "you'll need to add a section"],
  ['none', [], 'No board was found'],
])('the choice of a board says why it is empty if there is %s', async (_, ids, text) => {
  // Replaces only the boards and keeps the other records. An empty `ids` leaves no board at all.
  const board = RECORDS.board.filter(({ id }) => ids.includes(id));
  const { wrapper } = await createStoreWrapper({ ...RECORDS, board });
  render(<SpaceBoards explainsEmpty onSelect={() => {}} />, { wrapper });
  expect(screen.getByText(text, { exact: false })).toBeDefined();
});
