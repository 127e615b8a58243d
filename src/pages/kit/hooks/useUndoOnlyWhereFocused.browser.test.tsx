import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { useUndoOnlyWhereFocused } from './useUndoOnlyWhereFocused';

afterEach(cleanup);

function Example() {
  useUndoOnlyWhereFocused();
  return (
    <>
      <input aria-label="Title" />
      <input aria-label="Search" />
      <button type="button">Done</button>
    </>
  );
}

test('Undo changes only the field with the focus', async () => {
  render(<Example />);
  const title = page.getByRole('textbox', { name: 'Title' });
  await title.click();
  await userEvent.keyboard('Bowls');
  for (const elsewhere of [
    page.getByRole('button', { name: 'Done' }),
    page.getByRole('textbox', { name: 'Search' }),
  ]) {
    await elsewhere.click();
    await userEvent.keyboard('{Control>}z{/Control}');
    await expect.element(title).toHaveValue('Bowls');
    await expect.element(elsewhere).toHaveFocus();
  }
  await title.click();
  await userEvent.keyboard('{Control>}z{/Control}');
  await expect.element(title).toHaveValue('');
});
