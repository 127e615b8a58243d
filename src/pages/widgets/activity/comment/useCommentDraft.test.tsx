import { renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createPageWrapper } from '../../../../../test/pages/createPageWrapper';
import { FakeDesktop } from '../../../../../test/pages/FakeDesktop';
import { useCommentDraft } from './useCommentDraft';

test.each(['{"card":', 'null'])(
  'a card with a comment field opens if the stored drafts are %s',
  async (stored) => {
    const desktop = new FakeDesktop();
    desktop.signIn();
    desktop.stored.set('velmo.user-session-storage:commentDrafts', JSON.stringify(stored));
    const { result } = renderHook(() => useCommentDraft('card'), {
      wrapper: await createPageWrapper(desktop),
    });
    expect(result.current.content).toBeNull();
    result.current.content = 'Too thin';
    expect(result.current.content).toBe('Too thin');
  },
);
