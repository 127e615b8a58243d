/*
 * Mounts the real dialog in create mode and tries to leave it twice after typing: once with
 * Escape, declining the question, and once with the close button, accepting it.
 */
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { CreateEditBoardTemplateModal } from './CreateEditBoardTemplateModal';

afterEach(cleanup);

test('a template with a typed description is dropped only after a question', async () => {
  const onDismiss = vi.fn();
  const { wrapper } = await createStoreWrapper({});
  render(
    <CreateEditBoardTemplateModal
      isVisible
      mode="create"
      boardId="plan"
      onDismiss={onDismiss}
      onAfterSave={() => {}}
    />,
    { wrapper },
  );
  // Create mode starts with empty texts, so this one field is enough to make the form count as
  // modified.
  await page.getByLabelText('Description').fill('For each new kiln');
  await userEvent.keyboard('{Escape}');
  await button('Cancel').click();
  // Waits until the question is gone.
  await expect.element(button('Cancel')).not.toBeInTheDocument();
  expect(onDismiss).not.toHaveBeenCalled();

  await button('Close').click();
  await button('Yes').click();
  expect(onDismiss).toHaveBeenCalledOnce();
});
