/*
 * Drives the header search of the whole application in a real browser, mostly by keyboard. Each
 * test renders the application with its own records, opens the search with the shortcut and types
 * without clicking into the field first. Results, focus and dialogs change asynchronously, so they
 * are mostly polled. Checks made without waiting are deliberate where keystrokes must arrive in
 * the field at once.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderApplication } from '../../../../test/pages/renderApplication';
import { TaskStatus } from '../../../model/enums/TaskStatus';

/**
 * Two titles contain "glaze": an open sub-task in Studio and a completed task in Home. Filters for
 * sub-tasks or completed tasks can thus tell them apart. The 300 cups make a list that is longer
 * than what is rendered at once.
 */
const RECORDS = {
  category: [
    { id: 'home', name: 'Home', isDefault: true },
    { id: 'studio', name: 'Studio' },
  ],
  task: [
    { id: 'kiln', categoryId: 'studio', title: 'Load the kiln' },
    { id: 'sieve', categoryId: 'studio', title: 'Sieve the glaze', parentGlobalTaskId: 'kiln' },
    { id: 'buy', categoryId: 'home', title: 'Buy glaze', status: TaskStatus.CHECKED },
    ...Array.from({ length: 300 }, (_, n) => ({ id: `cup${n}`, categoryId: 'home', title: `Cup ${n}` })),
  ],
};

/**
 * Control is released again at the end, otherwise the text that follows would be typed with
 * Control held.
 */
const OPEN = '{Control>}f{/Control}';
/**
 * The text of a row is its title followed by its path, such as "Buy glaze My Lists > Home".
 */
const getResults = () =>
  [...document.querySelectorAll('.AppHeaderSearchResult')].map((row) => row.textContent);

test('Enter right after typing opens the best result and highlights it', async () => {
  await renderApplication(RECORDS);
  // The listener is added before the keys are pressed, since the animation may have started by the
  // time `keyboard` resolves. If it doesn't run, the promise stays pending and the test times out.
  const highlighted = new Promise((resolve) =>
    document.addEventListener('animationstart', ({ animationName, target }) => {
      if (animationName === 'SubTaskItem-blip') resolve((target as Element).textContent);
    }),
  );
  // There is no wait before Enter, so it has to act on the text just typed and not on earlier
  // results. The space at the end must not prevent the match.
  await userEvent.keyboard(`${OPEN}glaz {Enter}`);
  expect(await highlighted).toBe('Sieve the glaze');
  expect(screen.getByRole('link', { current: 'page' }).textContent).toContain('Studio');
  expect(screen.queryByRole('textbox', { name: 'Search' })).toBeNull();
});

test('Enter opens the first result, even if one in a later group matches better', async () => {
  await renderApplication({
    category: [...RECORDS.category, { id: 'clay', name: 'Clay' }],
    task: [{ id: 'order', categoryId: 'home', title: 'Order more clay before the week of the fair' }],
  });
  await userEvent.keyboard(`${OPEN}clay`);
  // Both the task and the list "Clay" must be there before Enter is pressed, or there would be no
  // choice to test.
  await expect.poll(getResults).toHaveLength(2);
  await userEvent.keyboard('{Enter}');
  await within(await screen.findByRole('region', { name: 'Details' })).findByDisplayValue(/Order more clay/);
});

/** A board with the cards Bowl, Cup and Vase. */
const BOARD_RECORDS = {
  category: RECORDS.category,
  user: [{ id: 'ada', currentUserSpaces: ['team'] }],
  space: [{ id: 'team', name: 'Team', currentUserBoards: { kiln: true } }],
  board: [{ id: 'kiln', name: 'Kiln', spaceId: 'team' }],
  section: [{ id: 'open', name: 'Open', boardId: 'kiln' }],
  card: ['Bowl', 'Cup', 'Vase'].map((name) => ({ id: name, name, sectionId: 'open' })),
};

test('a hit in a note names its card or task', async () => {
  await renderApplication({
    ...BOARD_RECORDS,
    card: [{ id: 'cup', name: 'Cup', note: 'Ask for parking', sectionId: 'open' }],
    task: [{ id: 'fair', categoryId: 'home', title: 'Fair', note: 'Free parking' }],
  });
  await userEvent.keyboard(`${OPEN}parking`);
  // Sorted because the order of the two hits doesn't matter here. Each path ends with the card or
  // task that owns the note.
  await expect
    .poll(() => getResults().toSorted())
    .toEqual(['Ask for parking Team > Kiln > Cup', 'Free parking My Lists > Home > Fair']);
});

test('closing a found card moves the focus to it on its board', async () => {
  await renderApplication(BOARD_RECORDS);
  await userEvent.keyboard(`${OPEN}vase{Enter}`);
  // The modules of the board and the card are compiled on first use.
  await screen.findByRole('dialog');
  await userEvent.keyboard('{Escape}');
  // Polled because the focus moves only once the dialog has closed. The exact text shows that the
  // card itself has the focus, not an element around it.
  await expect.poll(() => document.activeElement?.textContent).toBe('Vase');
});

test('the shortcut closes an open card and searches, and keeps the comment that was being typed', async () => {
  await renderApplication(BOARD_RECORDS);
  await userEvent.keyboard(`${OPEN}vase{Enter}`);
  const dialog = await screen.findByRole('dialog');
  const comment = await within(dialog).findByRole('textbox', { name: 'Add a comment...' });
  // The comment field isn't focused when the card opens, so the test has to click it before
  // typing.
  expect(document.activeElement).not.toBe(comment);
  await userEvent.click(comment);
  // One uninterrupted run of keys: "Too tall" goes into the comment, and "cup" must already go
  // into the search field.
  await userEvent.keyboard(`Too tall${OPEN}cup`);
  expect(screen.getByRole<HTMLInputElement>('textbox', { name: 'Search' }).value).toBe('cup');
  // The dialog may stay in the document for a while after the search has opened.
  await waitFor(() => expect(dialog.isConnected).toBe(false));
  await expect.poll(getResults).toHaveLength(1);
  await userEvent.keyboard('{Enter}');
  // Looks the dialog up anew each time, because the element found earlier has been removed.
  const getCardText = () => document.querySelector('[role="dialog"]')?.textContent;
  await expect.poll(getCardText).toContain('Cup');
  await userEvent.keyboard(`${OPEN}vase{Enter}`);
  await expect.poll(getCardText).toContain('Vase');
  // The comment was never submitted, so it can only reappear with the card if its draft was kept.
  await screen.findByText('Too tall');
});

test('the shortcut closes a task that is open in a dialog and searches', async () => {
  await renderApplication({
    ...RECORDS,
    task: [{ id: 'kiln', categoryId: 'home', title: 'Load the kiln', dueDate: Date.now() }],
  });
  // After this shortcut, a click on the task opens it in a dialog instead of the details region.
  await userEvent.keyboard('{Alt>}2{/Alt}');
  await userEvent.click(await screen.findByText('Load the kiln'));
  const dialog = await screen.findByRole('dialog');
  // Puts the focus into the title, so that the search shortcut is pressed inside a text field.
  await userEvent.click(await within(dialog).findByDisplayValue('Load the kiln'));
  await userEvent.keyboard(`${OPEN}cup`);
  expect(screen.getByRole<HTMLInputElement>('textbox', { name: 'Search' }).value).toBe('cup');
  await waitFor(() => expect(dialog.isConnected).toBe(false));
});

test('a filter narrows the results, and Escape closes first its menu and then the search', async () => {
  await renderApplication(RECORDS);
  await userEvent.keyboard(`${OPEN}glaze`);
  await expect
    .poll(getResults)
    .toEqual(['Sieve the glaze My Lists > Studio > Load the kiln', 'Buy glaze My Lists > Home']);
  await userEvent.click(screen.getByRole('button', { name: 'Search in' }));
  await userEvent.click(await screen.findByRole('button', { name: 'Task titles' }));
  // "Sieve the glaze" is a sub-task and drops out, which leaves the completed task.
  await expect.poll(getResults).toEqual(['Buy glaze My Lists > Home']);
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Task titles' })).toBeNull());
  // The first Escape closes only the menu and leaves the focus in the field, so the second one
  // reaches the search.
  expect(screen.getByRole('textbox', { name: 'Search' })).toBe(document.activeElement);
  await userEvent.keyboard('{Escape}');
  // The focus is now on the button that opens the search, which is collapsed again.
  await expect.poll(() => document.activeElement?.ariaLabel).toBe('Search');
  await waitFor(() => expect(document.activeElement?.ariaExpanded).toBe('false'));

  await userEvent.keyboard(`${OPEN}gla`);
  // A view that finishes loading focuses one of its controls.
  screen.getByRole('link', { current: 'page' }).focus();
  // The focus was taken away after "gla", yet these letters must complete "glaze". Two results
  // also show that the filter chosen before is no longer applied.
  await userEvent.keyboard('ze');
  await expect.poll(getResults).toHaveLength(2);
});

test('what the user types goes into the field after any choice or click in the search', async () => {
  await renderApplication(RECORDS);
  await userEvent.keyboard(OPEN);
  const field = screen.getByRole<HTMLInputElement>('textbox', { name: 'Search' });
  // Both elements are looked up by role and name, and the option exists only once the click on the
  // filter has opened its menu.
  const chooseFilter = async (filter: string, option: string) => {
    await userEvent.click(await screen.findByRole('button', { name: filter }));
    await userEvent.click(await screen.findByRole('button', { name: option }));
  };

  await chooseFilter('Completed tasks', 'Hide');
  expect(document.activeElement).toBe(field);
  // As long as nothing has been typed, choosing a filter must not report an empty result.
  expect(screen.queryByText('No results found')).toBeNull();
  await userEvent.keyboard('xyz');
  await userEvent.click(await screen.findByText('No results found'));
  expect(document.activeElement).toBe(field);
  await userEvent.clear(field);
  await userEvent.keyboard('gl');
  await chooseFilter('Search in', 'Sub-tasks');
  // The letter goes into the field although the menu was just used, making "gla". Escape then
  // closes the menu, not the search.
  await userEvent.keyboard('a{Escape}');

  // With the keyboard, the focus is on a filter, then on its menu, and then on a result.
  screen.getByRole('button', { name: 'Due date' }).focus();
  // Typed while a filter button has the focus, and the field now holds "glaz".
  await userEvent.keyboard('z');
  screen.getByRole('button', { name: 'Completed tasks' }).focus();
  await userEvent.keyboard('{Enter}');
  // Opening the menu by keyboard focuses "Hide", the option chosen earlier.
  await expect.poll(() => document.activeElement?.textContent).toBe('Hide');
  await userEvent.keyboard('{Enter}');
  expect(document.activeElement).toBe(field);
  // Only "Sieve the glaze" is a sub-task, so it is the one result that passes the filter.
  await expect.poll(getResults).toHaveLength(1);
  await userEvent.keyboard('{ArrowDown}');
  expect(document.activeElement).not.toBe(field);
  // Typed while a result has the focus. It is the last letter of "glaze", which was entered from
  // four different places.
  await userEvent.keyboard('e');
  expect(field.value).toBe('glaze');
});

test('the arrow keys reach results that were not rendered at first', async () => {
  await renderApplication(RECORDS);
  await userEvent.keyboard(`${OPEN}cup`);
  await expect.poll(() => getResults().length).toBeGreaterThan(5);
  // Fewer than the 25 rows that the loop steps through, so some of them must be rendered on the
  // way.
  expect(getResults().length).toBeLessThan(25);
  for (let n = 0; n < 25; n++) {
    await userEvent.keyboard('{ArrowDown}');
    // Waits for the row after the focused one, so that the next key press has somewhere to go. The
    // space after the number keeps "Cup 1" from matching "Cup 10".
    await expect.poll(() => getResults().some((text) => text?.startsWith(`Cup ${n + 1} `))).toBe(true);
  }
  const row = document.activeElement?.closest('li');
  // The first press focuses "Cup 0", so 25 presses end on "Cup 24" at position 25. The set size
  // counts the whole list, not just the rendered rows.
  expect([row?.ariaPosInSet, row?.ariaSetSize]).toEqual(['25', '300']);
  await userEvent.keyboard('{Enter}');
  await within(await screen.findByRole('region', { name: 'Details' })).findByDisplayValue('Cup 24');
});
