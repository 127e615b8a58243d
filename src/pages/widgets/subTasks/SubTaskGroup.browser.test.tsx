/*
 * These browser tests drive the sub-task list with key presses, clicks and drags, then check what
 * ends up in the store. `renderSubTasks` seeds a store with one parent task and its sub-tasks,
 * mounts the list between two plain buttons and returns `expectStored`, which polls until the
 * stored titles stand in the expected order. The buttons on either side give the focus somewhere
 * to come from and go to. The last test checks what the desktop client has written instead,
 * because its parent task is gone by then.
 */
import { act, cleanup, fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { pasteText } from '../../../../test/pages/pasteText';
import { CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import '../../kit/tokens.css';
import '../../kit/base.css';
import { SubTaskGroup } from './SubTaskGroup';
import { readSubTasks } from './useSyncSubTasks';

// Two tests also call `cleanup` themselves to unmount early. The second call then finds nothing
// mounted and does nothing.
afterEach(cleanup);

const TASK = { id: 'parent', title: 'Shelf', categoryId: 'house' };

/** Renders one sub-task per letter. All have the same position, which other clients can produce. */
async function renderSubTasks(letters: string) {
  // The letter serves as both id and title, so `getRow('b')` and `expectStored('a b')` can use the
  // same names. An empty string gives a task without sub-tasks.
  const subTasks = [...letters].map((id) => ({
    id,
    title: id,
    parentGlobalTaskId: 'parent',
    position: '8000',
  }));
  const { wrapper, sync, desktop } = await createStoreWrapper({
    user: [{ id: 'ada' }],
    task: [TASK, ...subTasks],
  });
  render(
    <div style={{ padding: 24, inlineSize: 400 }}>
      <button type="button">Before</button>
      <SubTaskGroup task={TASK} disabled={false} />
      <button type="button">After</button>
    </div>,
    { wrapper },
  );
  const expectStored = (titles: string) =>
    waitFor(() => {
      const { group, updates } = readSubTasks(sync.read(), 'parent');
      // Expecting `updates` to be undefined also checks that no position repair is pending. With
      // 'abcd', where every row starts at '8000', this passes only after the list has written
      // distinct positions back.
      expect([group.map(({ title }) => title).join(' '), updates]).toEqual([titles, undefined]);
    });
  return { expectStored, desktop };
}

const getRow = (title: string) => screen.getByText(title).closest('li') as HTMLElement;
const getAddButton = () => screen.getByRole('button', { name: 'Add a new subtask' });

test('adds several sub-tasks by keyboard, and Escape or Tab leaves the field', async () => {
  const { expectStored } = await renderSubTasks('');
  screen.getByText('Before').focus();
  // Tab reaches the add button, which opens the field on keyboard focus. Enter adds "Saw", the
  // blank line adds nothing, and Escape saves "Sand" and returns the focus to the button. The last
  // Enter and Escape open and close an empty field, which adds nothing either.
  await userEvent.keyboard('{Tab}Saw{Enter} {Enter}Sand{Escape}{Enter}{Escape}');
  await waitFor(() => expect(document.activeElement).toBe(getAddButton()));
  // Leaving with Tab also saves the text, but the focus must go on to the next control and not
  // back to the add button.
  await userEvent.keyboard('{Enter}Oil{Tab}');
  expect(document.activeElement).toBe(screen.getByText('After'));
  await expectStored('Saw Sand Oil');
});

test.each(['a click', 'Enter'])('pasted lines become one sub-task each after %s', async (action) => {
  const { expectStored } = await renderSubTasks('a');
  await userEvent.click(getAddButton());
  const field = screen.getByRole('textbox', { name: 'Add a new subtask' });
  fireEvent.paste(field);
  // Splitting gives ' Saw', a blank line and 'Sand '. The blank one is dropped and the others are
  // trimmed, so the offer counts 2.
  fireEvent.change(field, { target: { value: ' Saw\n  \r\nSand ' } });
  const offer = screen.getByRole('button', { name: 'Add 2 tasks?' });
  await (action === 'Enter' ? userEvent.keyboard('{Enter}') : userEvent.click(offer));
  await expectStored('a Saw Sand');
  // The user can type the next one at once.
  await userEvent.keyboard('Oil it{Enter}');
  await expectStored('a Saw Sand Oil it');
});

test.each([
  ['Add 3 tasks?', ['Saw', 'Sand']],
  ['Close', []],
])('an overlong first line is truncated on its own after a paste and "%s"', async (choice, others) => {
  const { expectStored } = await renderSubTasks('a');
  // The pasted first line is this text plus "y", one character over the limit, so the stored title
  // must lack the "y". After Close, Enter adds just that one title, and "Saw" and "Sand" are not
  // created.
  const full = 'x'.repeat(CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH);
  await userEvent.click(getAddButton());
  await pasteText(`${full}y\nSaw\nSand`);
  await userEvent.click(await screen.findByRole('button', { name: choice }));
  if (choice === 'Close') await userEvent.keyboard('{Enter}');
  await expectStored(['a', full, ...others].join(' '));
});

test('reorders a row with Alt+arrow keys, keeping the focus, and by dragging', async () => {
  const { expectStored } = await renderSubTasks('abcd');
  await expectStored('a b c d');
  const checkbox = within(getRow('b')).getByRole('checkbox');
  checkbox.focus();
  // Row b starts at index 1 of four. Two presses take it to index 3, and the third asks for index
  // 4, which `move` ignores.
  await userEvent.keyboard('{Alt>}{ArrowDown}{ArrowDown}{ArrowDown}{/Alt}');
  await expectStored('a c d b');
  // Comparing with the element found before the moves shows that the row was moved in the page and
  // not mounted anew.
  await waitFor(() => expect(document.activeElement).toBe(checkbox));
  await userEvent.keyboard('{Alt>}{ArrowUp}{/Alt}');
  await expectStored('a c b d');

  await userEvent.dragAndDrop(screen.getByText('d'), screen.getByText('a'), { steps: 8 });
  await expectStored('d a c b');
  // The drag starts on a title's text, and letting go must not open that title for editing.
  expect(document.querySelector('textarea')).toBeNull();
});

test('the arrow keys lead from a sub-task whose text was left with Escape to the others, and Space ticks them', async () => {
  await renderSubTasks('abcd');
  const readTicked = () =>
    [...'abcd']
      .filter((title) => within(getRow(title)).getByRole('checkbox').ariaChecked === 'true')
      .join('');
  await userEvent.click(screen.getByText('b'));
  // Escape puts the focus on row b, where Space ticks it. Two steps down lead to d, which is
  // ticked too, and the last ArrowDown stays on d. That is why three steps up then reach a.
  await userEvent.keyboard('{Escape} {ArrowDown}{ArrowDown} {ArrowDown}');
  await waitFor(() => expect(readTicked()).toBe('bd'));
  await userEvent.keyboard('{ArrowUp}{ArrowUp}{ArrowUp} ');
  await waitFor(() => expect(readTicked()).toBe('abd'));
  await userEvent.click(getAddButton());
  // Escape closes the field and focuses the add button. One step up from there is d, so Space
  // unticks it.
  await userEvent.keyboard('{Escape}{ArrowUp} ');
  await waitFor(() => expect(readTicked()).toBe('ab'));
});

test('renames a sub-task, rejects an empty title and offers Delete only once it is checked', async () => {
  const { expectStored } = await renderSubTasks('abc');
  await userEvent.click(screen.getByText('a'));
  await userEvent.keyboard('xe{Enter}');
  await userEvent.click(screen.getByText('b'));
  // Backspace empties the title of b. An empty title is not valid, so the stored one stays "b".
  await userEvent.keyboard('{Backspace}{Escape}');
  await expectStored('axe b c');

  expect(screen.queryByRole('button', { name: 'Delete' })).toBeNull();
  await userEvent.click(within(getRow('b')).getByRole('checkbox'));
  // One of three sub-tasks is checked, and 33.3 percent is shown as 33.
  expect(screen.getByRole<HTMLProgressElement>('progressbar').value).toBe(33);
  await userEvent.click(screen.getByRole('button', { name: 'Delete' }));
  await expectStored('axe c');
});

test('a double click on Delete does not reach the row that takes its place', async () => {
  const { expectStored } = await renderSubTasks('abc');
  for (const title of 'ab') await userEvent.click(within(getRow(title)).getByRole('checkbox'));
  const getDelete = (title: string) => within(getRow(title)).getByRole('button', { name: 'Delete' });
  // `detail` is the click count, so 1 and 2 stand for the two halves of a double click. The second
  // half lands on b, which has moved up into the place of a.
  fireEvent.click(getDelete('a'), { detail: 1 });
  await expectStored('b c');
  fireEvent.click(getDelete('b'), { detail: 2 });
  // Unmounting writes a deletion that is still waiting for its transition.
  cleanup();
  await expectStored('b c');
});

test('a sub-task that is being written when another device turns its task into a card is sent', async () => {
  const { desktop } = await renderSubTasks('');
  await userEvent.click(getAddButton());
  await userEvent.keyboard('Saw');
  // The parent leaves the store while "Saw" is still only text in the field. Unmounting submits
  // the text, and `useAppendSubTask` then falls back on the last parent record it saw.
  act(() => desktop.receive({}, { task: ['parent'] }));
  // The pane closes with its task.
  cleanup();
  expect(desktop.written.at(-1)).toMatchObject({ task: [{ title: 'Saw', parentGlobalTaskId: 'parent' }] });
});
