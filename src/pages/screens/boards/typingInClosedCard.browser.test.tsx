import { act, screen, within } from '@testing-library/react';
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

test('a card that is being written when another member archives its section is kept', async () => {
  const { desktop } = await renderKanbanBoard({ Todo: 'ab', Done: 'c' });
  const section = screen.getByRole('region', { name: 'Done' });
  await userEvent.click(within(section).getByRole('button', { name: 'Add Task' }));
  await expect.poll(() => document.activeElement?.matches('[contenteditable="true"]')).toBe(true);
  await userEvent.keyboard('thin coat');
  act(() => desktop.receive({}, { section: ['Done'], card: ['c'] }));
  await expect
    .poll(() => desktop.written.at(-1))
    .toMatchObject({ card: [{ name: 'thin coat', sectionId: 'Done' }] });
});
