import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { holdResponses, renderWithBoard } from '../../../../../test/pages/renderCardPane';
import { CommentInput } from './CommentInput';
// Imported eagerly, because loading the editor lazily can take longer than the test waits for it.
import '../../../kit/fields/richText/richTextParts';

test('a reply closes the field once it is posted, unless the user has begun another one', async () => {
  const onSent = vi.fn();
  const { fetch } = await renderWithBoard(<CommentInput cardId="card" boardId="spring" onSent={onSent} />);
  const respond = holdResponses(fetch);
  await userEvent.click(screen.getByRole('button', { name: 'Add a comment...' }));
  const editor = await screen.findByRole('textbox');
  await userEvent.click(editor);
  await userEvent.keyboard('Thanks {Enter}See');
  expect(fetch.mock.lastCall?.[1]?.body).toContain('"Thanks"');
  respond();
  await waitFor(() => expect(onSent).toHaveBeenCalledOnce());
  await userEvent.keyboard(' you');
  expect(editor.textContent).toBe('See you');

  await userEvent.keyboard('{Enter}');
  await screen.findByRole('button', { name: 'Sent' });
  expect(screen.queryByRole('textbox')).toBeNull();
});
