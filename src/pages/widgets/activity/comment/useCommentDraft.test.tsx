import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderWithRecords } from '../../../../../test/pages/renderWithRecords';
import { CardRecord } from '../../../../model/records/CardRecord';
import { useCommentDraft } from './useCommentDraft';

const STORAGE_KEY = 'velmo.user-session-storage:commentDrafts';
const CARDS = [
  { id: 'card', name: 'Glaze', creationDate: 5 },
  // Cards that were pasted together were created at the same time.
  { id: 'sibling', name: 'Fire', creationDate: 5 },
];

test.each(['{"card":', 'null'])(
  'a card with a comment field opens if the stored drafts are %s',
  async (stored) => {
    const { desktop, result } = await renderWithRecords({ card: CARDS }, () => useCommentDraft('card'));
    desktop.stored.set(STORAGE_KEY, JSON.stringify(stored));
    expect(result.current.content).toBeNull();
    result.current.content = 'Too thin';
    expect(result.current.content).toBe('Too thin');
  },
);

test('an unsent comment follows its card to another board, where the card has a new ID', async () => {
  const { desktop, result, rerender } = await renderWithRecords({ card: CARDS }, () => ({
    old: useCommentDraft('card'),
    sibling: useCommentDraft('sibling'),
    moved: useCommentDraft('moved'),
  }));
  result.current.old.content = 'Too thin';
  const moved = CardRecord.create({ id: 'moved', name: 'Glaze', creationDate: 5, lastUpdateDate: 5 });
  act(() => desktop.receive({ card: [moved] }, { card: ['card'] }));
  rerender();
  // The open field still belongs to the old card when it closes.
  result.current.old.content = 'Too thin here';
  const { sibling, moved: draft } = (await renderAgain(desktop.stored.get(STORAGE_KEY))).result.current;
  expect([sibling.content, draft.content]).toEqual([null, 'Too thin here']);
  draft.content = null;
  expect(draft.content).toBeNull();

  async function renderAgain(stored: string | undefined) {
    const rendered = await renderWithRecords({ card: [...CARDS.slice(1), moved] }, () => ({
      sibling: useCommentDraft('sibling'),
      moved: useCommentDraft('moved'),
    }));
    if (stored) rendered.desktop.stored.set(STORAGE_KEY, stored);
    return rendered;
  }
});
