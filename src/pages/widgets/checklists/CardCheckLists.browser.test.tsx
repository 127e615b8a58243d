/*
 * Tests the checklists of a card inside the real card pane, from the user's input to the stored
 * records. `renderChecklists` builds the records from a short layout string, and `expectStored`
 * turns the store back into the same notation, so that a test reads as a layout before and after.
 * Drags are made of single pointer events, with pauses in which the layout can follow.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderCardPane } from '../../../../test/pages/renderCardPane';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import { getCardChecklists } from '../../data/checklists/getCardChecklists';

/**
 * "A:ab B:" is the checklist A with the items a and b, and the empty checklist B. All items have the same
 * position, as when several members add one at the same time.
 */
async function renderChecklists(layout: string, fields: Record<string, object> = {}) {
  // "A:ab B:" gives [['A', 'ab'], ['B', '']]. Splitting an empty layout gives one empty string,
  // which is dropped, so the card then has no checklists.
  const lists = layout.split(' ').flatMap((list) => (list ? [list.split(':') as [string, string]] : []));
  const rendered = await renderCardPane({
    records: {
      cardChecklist: lists.map(([id], i) => ({
        id,
        name: id,
        cardId: 'card',
        position: `${i + 1}000`,
        ...fields[id],
      })),
      checklistItem: lists.flatMap(([checklistId, ids]) =>
        [...ids].map((id) => ({ id, name: id, checklistId, position: '8000', ...fields[id] })),
      ),
    },
  });
  // Reads the store and not the page, so hidden items are listed too. It prints names, which
  // differ from the ids where `fields` overrides them.
  const describe = () =>
    getCardChecklists(rendered.sync.read(), 'card')
      .map(({ checklist, items }) => `${checklist.name}:${items.map(({ name }) => name).join('')}`)
      .join(' ');
  return {
    ...rendered,
    // Polls, because the write can come later than the event that causes it.
    expectStored: (expected: string) => waitFor(() => expect(describe()).toBe(expected)),
  };
}

const click = async (name: string) => userEvent.click(await screen.findByRole('button', { name }));
/**
 * Limits queries to the row of one item, since each row has a checkbox and an Options button of
 * its own.
 */
const getRow = (name: string) => within(screen.getByText(name).closest('li') as HTMLElement);

/**
 * Fires at the left edge of the target, halfway down and shifted by `offset` pixels. Only the
 * press goes to the element itself; later events go to the document, and their target just
 * supplies the coordinates.
 */
async function send(type: string, target: Element, offset = 0): Promise<void> {
  const { x, y, height } = target.getBoundingClientRect();
  const init = { bubbles: true, isPrimary: true, clientX: x, clientY: y + height / 2 + offset };
  fireEvent(type === 'pointerdown' ? target : document, new PointerEvent(type, init));
  // Runs once for each of the three letters, which gives the page three frames to render and
  // measure before the next event.
  for (const _ of 'abc') await new Promise(requestAnimationFrame);
}

/** Moves the pointer in steps to where `to` is at that moment, since the layout changes during a drag. */
async function drag(from: string, to: string): Promise<void> {
  await send('pointerdown', screen.getByText(from));
  // The last lookup of `from`: once it is lifted, the drag layer shows its name as well, and
  // `getByText` throws on two matches.
  await send('pointermove', screen.getByText(from), 10);
  await send('pointermove', screen.getByText(to));
  await send('pointerup', document.body);
}

test('a new checklist takes its first items at once, and Enter in the empty field closes it', async () => {
  const { expectStored } = await renderChecklists('');
  screen.getByRole('button', { name: 'Add' }).focus();
  await userEvent.keyboard('{Enter}');
  await screen.findByRole('button', { name: 'Checklist' });
  await userEvent.keyboard('{Enter}');
  await waitFor(() => expect(document.activeElement?.ariaLabel).toBe('Add new checklist item'));
  // The spaces around x are trimmed on saving. The first two Enters add x and y, and the third
  // meets an empty field, which closes and hands the focus to the button.
  await userEvent.keyboard(' x {Enter}y{Enter}{Enter}');
  await waitFor(() =>
    expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Add new checklist item' })),
  );
  // Escape keeps what was typed: z is stored as well.
  await userEvent.keyboard('{Enter}z{Escape}');
  await expectStored('Checklist:xyz');
  // `getByRole` also throws if a second dialog is still open.
  expect(screen.getByRole('dialog').closest('[inert]')).toBeNull();
});

test('renaming keeps a typed space and never saves an empty name', async () => {
  const { expectStored } = await renderChecklists('A:a', { A: { name: 'Foo b' } });
  await userEvent.click(screen.getByText('Foo b'));
  // The field now holds "Foo " with its space, but "Foo" is stored. Typing c next gives "Foo c"
  // only if the field has not been reset to the stored name.
  await userEvent.keyboard('{End}{Backspace}');
  await expectStored('Foo:a');
  await userEvent.keyboard('c{Enter}');
  await userEvent.click(screen.getByText('a'));
  // This empties the name of the item, whose stored name must remain "a".
  await userEvent.keyboard('{End}{Backspace}{Escape}');
  await expectStored('Foo c:a');
});

test('Alt and the arrow keys move an item past hidden items and into the next checklist', async () => {
  const { expectStored } = await renderChecklists('A:abc B:d', {
    A: { hideCheckedItems: 1 },
    b: { status: CardCheckListItemStatus.CHECKED },
    B: { isCollapsed: 1 },
  });
  screen.getByRole('checkbox', { name: 'a' }).focus();
  // The first step passes the hidden b together with c, the second enters B at its top, and the
  // third passes d. The fourth has nowhere to go and changes nothing.
  for (const expected of ['A:bca B:d', 'A:bc B:ad', 'A:bc B:da', 'A:bc B:da']) {
    await userEvent.keyboard('{Alt>}{ArrowDown}{/Alt}');
    await expectStored(expected);
  }
  within(screen.getByRole('group', { name: 'B' }))
    .getByRole('button', { name: 'Collapse' })
    .focus();
  // With the focus on a control of the header, the same keys move the whole checklist.
  await userEvent.keyboard('{Alt>}{ArrowUp}{/Alt}');
  await expectStored('B:da A:bc');
});

test('the arrow keys lead from item to item through all checklists, also when a ticked one disappears', async () => {
  const { sync } = await renderChecklists('A:abc B:de', { A: { hideCheckedItems: 1 } });
  const expectFocused = (name: string) =>
    waitFor(() => expect(document.activeElement).toBe(screen.getByRole('checkbox', { name })));
  await userEvent.click(screen.getByText('a'));
  // Escape ends the editing that the click began, the arrow leads to b, and the space ticks it. As
  // b then disappears, the focus has to move on to c.
  await userEvent.keyboard('{Escape}{ArrowDown} ');
  await expectFocused('c');
  expect(sync.read().checklistItem.get('b')?.status).toBe(CardCheckListItemStatus.CHECKED);
  await userEvent.keyboard('{ArrowDown}');
  await expectFocused('d');
  // Goes from d to c and then straight to a, since b is no longer shown.
  await userEvent.keyboard('{ArrowUp}{ArrowUp}');
  await expectFocused('a');
});

test('while checked items are hidden, those just checked keep their places until the pointer leaves', async () => {
  await renderChecklists('A:abcd', { A: { hideCheckedItems: 1 } });
  const list = within(await screen.findByRole('group', { name: 'A' }));
  // Lists the names in the order shown, with a tick after the checked ones.
  const readItems = () =>
    list.getAllByRole('checkbox').map((box) => box.ariaLabel + (box.ariaChecked === 'true' ? '✓' : ''));
  // No time passes in between, in which the list could settle.
  for (const index of [0, 1]) {
    // Index 1 is b only because the ticked a has kept its place. A `detail` of 1 makes this a
    // mouse click; one from the keyboard has 0.
    fireEvent.click(list.getAllByRole('checkbox')[index] as Element, { detail: 1 });
  }
  expect(readItems()).toEqual(['a✓', 'b✓', 'c', 'd']);
  fireEvent.mouseLeave(list.getByRole('list'));
  await waitFor(() => expect(readItems()).toEqual(['c', 'd']));
});

// Covers a move within a checklist, into an empty one and onto the name of a filled one, where the
// item becomes the first, then whole checklists in both directions.
test.each([
  ['a', 'b', 'A:bac B:d C:'],
  ['d', 'C', 'A:abc B: C:d'],
  ['d', 'A', 'A:dabc B: C:'],
  ['C', 'A', 'C: A:abc B:d'],
  ['A', 'C', 'B:d C: A:abc'],
])('dragging %s onto %s gives %s', async (from, to, expected) => {
  const { expectStored } = await renderChecklists('A:abc B:d C:');
  await drag(from, to);
  await expectStored(expected);
});

test('an item whose drag was cancelled is not opened for editing', async () => {
  const { expectStored } = await renderChecklists('A:abc');
  const text = screen.getByText('a');
  await send('pointerdown', text);
  // A dispatched event doesn't move the focus as a real press does, so the test does it.
  text.focus({ focusVisible: false });
  await send('pointermove', text, 10);
  await send('pointermove', screen.getByText('c'));
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(document.activeElement).toBe(text));
  // The mouse button is still down when Escape cancels the drag, so its release and a click
  // follow.
  fireEvent.pointerUp(text);
  fireEvent.click(text);
  await userEvent.keyboard('x');
  // Editing would have replaced this element with a field.
  expect(text.isConnected).toBe(true);

  await userEvent.click(text);
  // An ordinary click still opens the item. The result also shows that the cancelled drag moved
  // nothing.
  await userEvent.keyboard('{End}x{Enter}');
  await expectStored('A:axbc');
});

test("an item's menu assigns and deletes it, and the header's menu deletes the checklist", async () => {
  const { sync, expectStored } = await renderChecklists('A:ab');
  await userEvent.click(getRow('a').getByRole('checkbox'));
  expect(screen.getByRole('progressbar').ariaValueText).toBe('1/2');
  await userEvent.click(getRow('a').getByRole('button', { name: 'Options' }));
  await userEvent.click((await screen.findAllByRole('button', { name: 'Assign' })).at(-1) as HTMLElement);
  await userEvent.click(await screen.findByRole('checkbox', { name: /^Cy/ }));
  await click('Save');
  expect(sync.read().checklistItem.get('a')?.owners).toEqual(['cy']);

  await userEvent.click(getRow('a').getByRole('button', { name: 'Options' }));
  await click('Delete');
  await expectStored('A:b');
  // The row after the deleted one takes the focus, so that the keyboard user keeps their place.
  await waitFor(() => expect(document.activeElement).toBe(screen.getByText('b').closest('li')));

  // The menu of the item has to be gone first, because the header's menu has a Delete button too
  // and `click` needs a single match.
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Delete' })).toBeNull());
  await userEvent.click(within(screen.getByRole('group')).getByRole('button', { name: 'More options' }));
  await click('Delete');
  const question = await screen.findByRole('dialog', { name: 'Checklist' });
  await userEvent.click(within(question).getByRole('button', { name: 'Delete' }));
  await expectStored('');
});

test('an item that is being written when another member deletes its checklist is sent, so that it comes back', async () => {
  const { desktop } = await renderChecklists('A:a');
  await click('Add new checklist item');
  // There is no Enter, so the text exists only in the field when the deletion arrives.
  await userEvent.keyboard('pot');
  act(() => desktop.receive({}, { cardChecklist: ['A'], checklistItem: ['a'] }));
  await waitFor(() =>
    expect(desktop.written.at(-1)).toMatchObject({ checklistItem: [{ name: 'pot', checklistId: 'A' }] }),
  );
});
