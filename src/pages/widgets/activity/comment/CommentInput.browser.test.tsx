/*
 * Tests the reply field of a notification in a real browser, with server responses and the
 * editor's module held back to create the moments in which text could get lost. Each test clicks
 * the button, types at once or into the editor, and then releases what was held.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { holdModule } from '../../../../../test/pages/holdModule';
import { holdResponses, renderWithBoard } from '../../../../../test/pages/renderCardPane';
import { richTextModule } from '../../../kit/fields/richText/RichTextEditor';
// Imported eagerly, because loading the editor lazily can take longer than the test waits for it.
import '../../../kit/fields/richText/richTextParts';
import { CommentInput } from './CommentInput';

test('a reply closes the field once it is posted, unless the user has begun another one', async () => {
  const onSent = vi.fn();
  const { fetch } = await renderWithBoard(<CommentInput cardId="card" boardId="spring" onSent={onSent} />);
  const respond = holdResponses(fetch);
  await userEvent.click(screen.getByRole('button', { name: 'Add a comment...' }));
  const editor = await screen.findByRole('textbox');
  await userEvent.click(editor);
  // The first comment is posted without its trailing space, and `See` is typed while its response
  // is still held.
  await userEvent.keyboard('Thanks {Enter}See');
  expect(fetch.mock.lastCall?.[1]?.body).toContain('"Thanks"');
  respond();
  await waitFor(() => expect(onSent).toHaveBeenCalledOnce());
  // The field is still open because it contained `See` when the first comment was confirmed.
  await userEvent.keyboard(' you');
  expect(editor.textContent).toBe('See you');

  // This time nothing is typed after the submit, so the emptied field gives way to the button.
  await userEvent.keyboard('{Enter}');
  await screen.findByRole('button', { name: 'Sent' });
  expect(screen.queryByRole('textbox')).toBeNull();
});

test('what is typed right after the click is kept while the editor is loading', async () => {
  const finishLoading = holdModule(richTextModule);
  await renderWithBoard(<CommentInput cardId="card" boardId="spring" onSent={() => {}} />);
  await userEvent.click(screen.getByRole('button', { name: 'Add a comment...' }));
  await userEvent.keyboard('Thanks');
  finishLoading();
  await expect.poll(() => screen.queryByRole('textbox')?.textContent).toBe('Thanks');
});

test('comments that are submitted while another one is on its way are posted in turn', async () => {
  const { fetch } = await renderWithBoard(<CommentInput cardId="card" boardId="spring" onSent={() => {}} />);
  const respond = holdResponses(fetch);
  await userEvent.click(screen.getByRole('button', { name: 'Add a comment...' }));
  const editor = await screen.findByRole('textbox');
  await userEvent.click(editor);
  // Forgets earlier requests, so that `readPosted` finds only comments.
  fetch.mockClear();
  // The second Enter adds nothing to `one`, which is already submitted, so it posts nothing. The
  // repeated `two` is new text after the first one and is posted as a comment of its own.
  await userEvent.keyboard('one{Enter}{Enter}two{Enter}two{Enter}rest');
  respond();
  const readPosted = () => fetch.mock.calls.map(([, init]) => /"text":"(.*?)"/.exec(String(init?.body))?.[1]);
  await expect.poll(readPosted).toEqual(['one', 'two', 'two']);
  await expect.poll(() => editor.textContent).toBe('rest');
});
