/*
 * Tests that a card's unsent comment survives unreadable storage and follows the card to another
 * board without showing up on a different card. A move is played by two renderings: the first
 * stores the draft under the old ID, and its storage is then copied to the second, whose store has
 * the card under a new ID.
 */
import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderWithRecords } from '../../../../../test/pages/renderWithRecords';
import { COMMENT_DRAFTS_USS_KEY } from '../../../../model/config/storageKeys';
import { CardRecord } from '../../../../model/records/CardRecord';
import { getUnsentKeyNameInStorage } from '../../../auth/userSessionStorageKeys';
import { useCommentDraft } from './useCommentDraft';

const STORED_NAME = getUnsentKeyNameInStorage(COMMENT_DRAFTS_USS_KEY, 'ada') as string;
const CARDS = [
  { id: 'card', name: 'Glaze', creationDate: 5 },
  // Cards that were pasted together were created at the same time.
  { id: 'sibling', name: 'Fire', creationDate: 5 },
];

test.each(['{"card":', 'null'])(
  'a card with a comment field opens if the stored drafts are %s',
  async (stored) => {
    const { desktop, result } = await renderWithRecords({ card: CARDS }, () => useCommentDraft('card'));
    desktop.stored.set(STORED_NAME, JSON.stringify(stored));
    // The first value isn't valid JSON and the second isn't an object. Both count as having no
    // drafts.
    expect(result.current.content).toBeNull();
    result.current.content = 'Too thin';
    expect(result.current.content).toBe('Too thin');
  },
);

test('an unsent comment follows its card to another board, where the card has a new ID', async () => {
  const moved = CardRecord.create({ id: 'moved', name: 'Glaze', creationDate: 5, lastUpdateDate: 5 });
  const before = await renderWithRecords({ card: CARDS }, () => useCommentDraft('card'));
  // Adds the card under its new ID and removes the old one in a single update.
  act(() => before.desktop.receive({ card: [moved] }, { card: ['card'] }));
  // The open field still belongs to the old card when it closes.
  before.result.current.content = 'Too thin';

  const after = await renderWithRecords({ card: [...CARDS.slice(1), moved] }, () => [
    useCommentDraft('sibling'),
    useCommentDraft('moved'),
  ]);
  after.desktop.stored.set(STORED_NAME, before.desktop.stored.get(STORED_NAME) ?? '');
  const [sibling, draft] = after.result.current;
  // The stored draft has the date 5 and the name `Glaze`. Both cards match the date, but only
  // `moved` matches the name.
  expect([sibling?.content, draft?.content]).toEqual([null, 'Too thin']);
  // Must delete the entry under the old ID `card`, or the next read would find it again.
  if (draft) draft.content = null;
  expect(draft?.content).toBeNull();
});

test.each([
  ['follows', [], 'Too thin'],
  ['is not shown on another card that was created at the same time as', CARDS.slice(1), null],
])('an unsent comment %s a card that was renamed and then moved', async (_, siblings, expected) => {
  const before = await renderWithRecords({ card: CARDS }, () => useCommentDraft('card'));
  before.result.current.content = 'Too thin';

  // The name no longer matches the draft, so only the date is left. It decides if no other card in
  // the store shares it, but with `sibling` there the owner is unclear.
  const moved = { id: 'moved', name: 'Glaze twice', creationDate: 5 };
  const after = await renderWithRecords({ card: [...siblings, moved] }, () => useCommentDraft('moved'));
  after.desktop.stored.set(STORED_NAME, before.desktop.stored.get(STORED_NAME) ?? '');
  expect(after.result.current.content).toBe(expected);
});
