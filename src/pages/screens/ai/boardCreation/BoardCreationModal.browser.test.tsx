import { cleanup, render } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../../test/pages/button';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { BoardCreationModal } from './BoardCreationModal';

afterEach(cleanup);

test('the description of a board is dropped only after a question', async () => {
  const onClose = vi.fn();
  const { wrapper } = await createStoreWrapper({});
  render(
    <MemoryRouter>
      <BoardCreationModal isVisible spaceId="studio" onClose={onClose} />
    </MemoryRouter>,
    { wrapper },
  );
  await page.getByRole('textbox').fill('Everything for the spring market');
  await userEvent.keyboard('{Escape}');
  await button('Cancel').click();
  expect(onClose).not.toHaveBeenCalled();
  await button('Close').click();
  await button('Yes').click();
  expect(onClose).toHaveBeenCalledOnce();
});
