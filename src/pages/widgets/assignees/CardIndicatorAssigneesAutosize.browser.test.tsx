/*
 * Checks, with real layout, the width at which avatars give way to a count. The owner `left` is
 * expected in neither the name nor the number.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { createCardRecords } from '../../../../test/pages/createCardRecords';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import '../../kit/tokens.css';
import '../../kit/base.css';
import { CardIndicatorAssigneesAutosize } from './CardIndicatorAssigneesAutosize';

afterEach(cleanup);

test('shows the board members that fit, and counts the others when the room shrinks', async () => {
  const { wrapper } = await createStoreWrapper(createCardRecords());
  const { container } = render(
    <CardIndicatorAssigneesAutosize
      isEditable
      sectionId="todo"
      owners={['bo', 'left', 'ada']}
      onChange={() => {}}
    />,
    { wrapper },
  );
  // Just enough for both avatars at the default size. The names come sorted, not in the order of
  // `owners`.
  container.style.inlineSize = '56px';
  await screen.findByRole('button', { name: 'Assignees Ada Bo' });
  container.style.inlineSize = '55px';
  // Polls, because the new width is measured only after the style has changed.
  await expect.poll(() => screen.getByRole('button').textContent).toBe('Assignees+2');
});
