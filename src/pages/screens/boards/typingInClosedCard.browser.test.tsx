import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderKanbanBoard } from '../../../../test/pages/renderKanbanBoard';

test.each([
  [
    'the keyboard',
    (tile: HTMLElement) => {
      act(() => tile.focus());
      return userEvent.keyboard('{Enter}');
    },
  ],
  ['the mouse', (tile: HTMLElement) => userEvent.click(tile)],
])(
  'after another member has archived the card that was opened with %s, what the user goes on typing does nothing',
  async (_, open) => {
    const { desktop } = await renderKanbanBoard({ Todo: 'abc' });
    await open(screen.getByRole('button', { name: 'b' }));
    const note = await screen.findByRole('textbox', { name: 'Note' });
    await userEvent.click(note);
    await userEvent.keyboard('thin');
    act(() => desktop.receive({}, { card: ['b'] }));
    await expect.poll(() => screen.queryByRole('dialog')).toBeNull();
    expect(desktop.written.at(-1)).toMatchObject({ card: [{ id: 'b', note: 'thin' }] });

    const count = desktop.written.length;
    await userEvent.keyboard(' coat{Enter}{Enter}{ArrowDown}{Enter} x');
    expect([screen.queryByRole('dialog'), desktop.written.length]).toEqual([null, count]);
  },
);
