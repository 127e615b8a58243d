import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { createTeamRecords } from '../../../../test/pages/createTeamRecords';
import { SpaceBoards } from './SpaceBoards';

afterEach(cleanup);

const RECORDS = createTeamRecords();

test.each([
  ['only view its boards', RECORDS.board.filter(({ id }) => id === 'news'), 'You do not have the permission'],
  ['see no board', [], 'No board was found'],
])('the choice of a board is explained to a user who can %s', async (_, board, text) => {
  const { wrapper } = await createStoreWrapper({ ...RECORDS, board });
  render(<SpaceBoards explainsEmpty onSelect={() => {}} />, { wrapper });
  expect(screen.getByText(text, { exact: false })).toBeDefined();
});
