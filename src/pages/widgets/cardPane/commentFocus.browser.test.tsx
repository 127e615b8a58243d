/*
 * Checks in a browser which ways of opening a card put the keyboard focus into its comment field.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { createTeamRecords } from '../../../../test/pages/createTeamRecords';
import { renderWithService } from '../../../../test/pages/renderWithService';

const field = page.getByRole('textbox', { name: 'Add a comment...' });

test('the caret is in the comment field after "Comment", but not because a card has unread activity', async () => {
  const cards = [{ id: 'Cup' }, { id: 'Vase', hasUnreadActivity: true }];
  await renderWithService(createTeamRecords({ cards }), 'Plan');
  await button('Cup').click({ button: 'right' });
  await button('Comment').click();
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard('{Escape}');
  // The first dialog must be gone before the next card opens, because `field` matches by role and
  // name alone and would also fit the first card's field.
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();

  await button('Vase').click();
  // Visibility is awaited first so that the focus check runs against a rendered field.
  await expect.element(field).toBeVisible();
  await expect.element(field).not.toHaveFocus();
});
