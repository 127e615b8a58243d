/*
 * Drags with a real pointer to check which drags `guardDrags` lets through.
 */
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { guardDrags } from './guardDrags';

afterEach(() => document.body.replaceChildren());

test('selected text can be dragged from one field to another, and a link can not', async () => {
  document.body.innerHTML = `<input aria-label="From" value="Oak"><br><br><br><input aria-label="To">
    <br><br><a href="https://example.com">Garden</a>`;
  guardDrags();
  const [from, to] = [page.getByLabelText('From'), page.getByLabelText('To')];
  // The double click selects the word under this point, and the drag starts from the same point,
  // so it picks up the selection.
  const sourcePosition = { x: 12, y: 10 };
  await userEvent.dblClick(from, { position: sourcePosition });
  await userEvent.dragAndDrop(from, to, { sourcePosition });
  await expect.element(to).toHaveValue('Oak');

  // A dropped link would otherwise add its address to the field.
  await userEvent.dragAndDrop(page.getByRole('link'), to);
  await expect.element(to).toHaveValue('Oak');
});
