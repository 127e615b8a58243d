/*
 * Plays everyday input in a real browser: keys typed ahead of loading code, double presses,
 * unsteady clicks, drags that end in odd places, and the loss of the focused element. Each test
 * renders the whole application, mostly with the same four tasks, and reads the outcome from the
 * page, the synced records or the desktop's writes. The helpers wait for elements and animations
 * before they act, because an early key would reach something else. Held modules and paused
 * animations make short-lived states last long enough to test.
 */
import { fireEvent, screen } from '@testing-library/react';
import { range } from 'es-toolkit';
import { describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { holdModule } from '../../../../test/pages/holdModule';
import { renderApplication, waitForAnimations } from '../../../../test/pages/renderApplication';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { columnsModule } from '../../screens/tasks/columns/MulticolumnTasksWithModal';

const DAY = 24 * 60 * 60 * 1000;
/**
 * Three days ahead puts the tasks into the seven-day view, but after tomorrow, so that a card can
 * move to an earlier column. The value is computed once, which lets tests check for an unchanged
 * date with `toBe`.
 */
const DUE_DATE = Date.now() + 3 * DAY;
/**
 * Each title is also the task's ID, so `task.get('Gate')` finds the row named Gate. Kettle and
 * Gate are open, Ferns and Bins are checked, and the positions run from `1000` to `4000`.
 */
const RECORDS = {
  category: [
    { id: 'house', name: 'Household', position: '8000', isDefault: true },
    { id: 'garden', name: 'Allotment', position: '9000' },
  ],
  task: ['Kettle', 'Gate', 'Ferns', 'Bins'].map((title, index) => ({
    id: title,
    title,
    categoryId: 'house',
    position: `${index + 1}000`,
    dueDate: DUE_DATE,
    status: index < 2 ? TaskStatus.UNCHECKED : TaskStatus.CHECKED,
  })),
};

const link = (name: string) => page.getByRole('link', { name });
const getTitles = () => [...document.querySelectorAll('.TaskItem__title')].map((row) => row.textContent);

/** Both views show the tasks, so a drag could otherwise begin in the list that is about to disappear. */
async function openColumns(): Promise<void> {
  await link('Next 7 days').click();
  await expect.element(page.getByRole('region', { name: 'Tomorrow' })).toBeVisible();
}

/**
 * Sets the focus directly, because a click would also trigger the button.
 */
async function focus(name: string): Promise<void> {
  await expect.element(button(name)).toBeInTheDocument();
  button(name).element().focus();
}

/** Waits for a dialog to finish opening first, because it moves the focus then. */
async function press(name: string): Promise<void> {
  await expect.element(button(name)).toBeInTheDocument();
  await waitForAnimations();
  await focus(name);
  // Users reach the button with another key. Without one, this Enter could count as the second half of a double press
  // that began with the Enter that opened the dialog.
  await userEvent.keyboard('{Shift}{Enter}');
}

/**
 * Returns only when the title field has the focus, so that the text typed next can't go astray.
 */
async function openListDialog(keys: string): Promise<HTMLElement> {
  await userEvent.keyboard(keys);
  await expect.element(page.getByPlaceholder('Add a list title')).toHaveFocus();
  return screen.getByRole('dialog');
}

test('letters typed after Alt+N while the columns are loading reach the quick-add field', async () => {
  // Must come before the application is rendered, so that the columns can't load until
  // `finishLoading` is called.
  const finishLoading = holdModule(columnsModule);
  await renderApplication(RECORDS);
  await userEvent.keyboard('{Alt>}2{/Alt}');
  await expect.element(link('Next 7 days')).toHaveAttribute('aria-current', 'page');
  await expect.element(page.getByRole('main').getByRole('img', { name: 'Loading' })).toBeVisible();
  // No field exists yet, so the editing keys must be kept in order along with the letters.
  // `Milk{Enter}` has to add a task, and `Eggz{Backspace}s` has to leave `Eggs` in the field.
  await userEvent.keyboard('{Alt>}n{/Alt}Milk{Enter}Eggz{Backspace}s');
  finishLoading();
  await expect.element(page.getByRole('textbox', { name: 'Add Task' })).toHaveTextContent('Eggs');
  await expect.poll(getTitles).toContain('Milk');
});

test('an arrow key leads from the closed quick-add bar back to the list', async () => {
  await renderApplication(RECORDS);
  await focus('Kettle');
  // The first arrow moves from Kettle to Gate. The list must remember Gate while quick add is
  // open, so the first arrow after Escape returns there and only the next one reaches Kettle.
  await userEvent.keyboard('{ArrowDown}{Alt>}n{/Alt}');
  await expect.element(page.getByRole('textbox', { name: 'Add Task' })).toHaveFocus();
  await userEvent.keyboard('{Escape}{ArrowUp}');
  await expect.element(button('Gate')).toHaveFocus();
  await userEvent.keyboard('{ArrowUp}');
  await expect.element(button('Kettle')).toHaveFocus();
});

test('after a click on a list, an arrow key leads to its first task', async () => {
  await renderApplication(RECORDS);
  await link('All my tasks').click();
  await expect.element(link('All my tasks')).toHaveAttribute('aria-current', 'page');
  await userEvent.keyboard('{ArrowDown}');
  await expect.element(button('Kettle')).toHaveFocus();
});

describe('acts once', () => {
  // The keys come from a function because the second case has to focus a button, which exists only
  // after rendering.
  test.each([
    ['a shortcut', () => '{Alt>}l{/Alt}'],
    ['its button', () => focus('Add a new list').then(() => '{Enter}')],
  ])('Enter pressed twice in a dialog that was opened with %s', async (_, getKeys) => {
    const { sync } = await renderApplication(RECORDS);
    const dialog = await openListDialog(await getKeys());
    // The opening animation has to end first; the pause set below is meant for the closing one.
    await waitForAnimations();
    // Keeps the dialog in its leave animation, however slowly the keys arrive.
    dialog.parentElement?.style.setProperty('animation-play-state', 'paused');
    await userEvent.keyboard('Books{Enter}{Enter}');
    // Two lists are in the records and `Books` makes three, so a second submission would make
    // four. The next check shows that the dialog was still closing, and thus still there to
    // receive the second Enter.
    expect(sync.read().category.size).toBe(3);
    expect(dialog.closest('[data-closing]')).not.toBeNull();
  });

  test('a double click on the delete button of a checked task', async () => {
    await renderApplication(RECORDS);
    await button('Ferns').hover();
    // Browsers count quick successive clicks in `detail`, so 2 marks the second half of a double
    // click. The button is looked up anew each time: once Ferns has gone, the first one can belong
    // to Bins, which must survive.
    for (const detail of [1, 2]) {
      fireEvent.click(screen.getAllByLabelText('Delete')[0] as HTMLElement, { detail });
    }
    await expect.poll(getTitles).toEqual(['Kettle', 'Gate', 'Bins']);
  });
});

describe('the pointer', () => {
  test('a click that moves a little still opens a list', async () => {
    await renderApplication(RECORDS);
    // The pointer travels from 40 to 42, just two pixels, which must still count as a click and
    // not as a drag.
    const move = { sourcePosition: { x: 40, y: 10 }, targetPosition: { x: 42, y: 10 }, steps: 2 };
    await link('Allotment').dropTo(link('Allotment'), move);
    await expect.element(link('Allotment')).toHaveAttribute('aria-current', 'page');
  });

  test('a list dropped outside the sidebar keeps its place', async () => {
    const { desktop } = await renderApplication(RECORDS);
    await link('Household').dropTo(button('Add Task'), { steps: 5 });
    // A changed order would have to be saved, so an empty record of writes shows that the list
    // kept its place.
    expect(desktop.written).toEqual([]);
  });

  test('a card moves to the column it is dropped on, and stays if it is dropped on the sidebar', async () => {
    const { sync } = await renderApplication(RECORDS);
    await openColumns();
    // The second `Add Task` button belongs to a column for an earlier day, so the due date must
    // become smaller.
    await button('Gate').dropTo(button('Add Task').nth(1), { steps: 5 });
    await expect.poll(() => sync.read().task.get('Gate')?.dueDate).toBeLessThan(DUE_DATE);
    // The first card has to settle before another drag begins.
    await waitForAnimations();
    await button('Kettle').dropTo(link('Allotment'), { steps: 5 });
    expect(sync.read().task.get('Kettle')?.dueDate).toBe(DUE_DATE);
  });

  test('a card that is dragged across the sidebar and out of the window stays', async () => {
    const { sync } = await renderApplication(RECORDS);
    await openColumns();
    const card = button('Kettle').element();
    const { x, y } = card.getBoundingClientRect();
    // Events fired by hand can carry a position outside the window, which the last move needs with
    // -20. The pointer goes from the card's edge to 100, over the sidebar, and then out.
    const at = (clientX: number) => ({ clientX, clientY: y + 5, isPrimary: true });
    fireEvent.pointerDown(card, at(x + 20));
    for (const clientX of [x, 100, -20]) fireEvent.pointerMove(document, at(clientX));
    fireEvent.pointerUp(document, at(-20));
    await waitForAnimations();
    expect(sync.read().task.get('Kettle')?.dueDate).toBe(DUE_DATE);
  });

  test('the page takes clicks while the settings are still fading out', async () => {
    await renderApplication(RECORDS);
    await button('Ada').click();
    await expect.element(page.getByRole('dialog', { name: 'Settings' })).toBeVisible();
    await waitForAnimations();
    const backdrop = document.querySelector('.Backdrop') as HTMLElement;
    // Freezes the fade, so the backdrop remains in the page for as long as the check takes.
    backdrop.style.animationPlayState = 'paused';
    await userEvent.keyboard('{Escape}');
    await expect.poll(() => document.elementFromPoint(innerWidth - 50, 300)).not.toBe(backdrop);
    // Without this, the test would also pass if the backdrop had simply been removed.
    expect(backdrop.isConnected).toBe(true);
  });
});

describe('the focus', () => {
  // The shortcut leaves no opener to return to. Cancelling therefore leads to the first task,
  // Kettle, while creating a list leads to a view that has no task yet, where quick add takes the
  // focus.
  test.each([
    ['cancelling a dialog that was opened while nothing had the focus', '{Escape}', 'Kettle'],
    ['creating a list', 'Books{Enter}', 'Add Task'],
  ])('stays in the view after %s', async (_, keys, focused) => {
    await renderApplication(RECORDS);
    await openListDialog('{Alt>}l{/Alt}');
    await userEvent.keyboard(keys);
    await expect.element(button(focused)).toHaveFocus();
  });

  test('returns to the sidebar button that was clicked to open a dialog', async () => {
    await renderApplication(RECORDS);
    // A click, unlike the shortcut, gives the dialog an opener in the sidebar, and that button
    // must get the focus back.
    await button('Add a new list').click();
    await expect.element(page.getByPlaceholder('Add a list title')).toHaveFocus();
    await userEvent.keyboard('{Escape}');
    await expect.element(button('Add a new list')).toHaveFocus();
  });

  test('stays in the pane after deleting a subtask', async () => {
    // Kettle's only subtask: once it is deleted, no neighbouring row is left, and the focus must
    // go to the button for adding one.
    const subtask = { id: 'Lid', title: 'Lid', parentGlobalTaskId: 'Kettle', status: TaskStatus.CHECKED };
    await renderApplication({ ...RECORDS, task: [...RECORDS.task, subtask] });
    await button('Kettle').click();
    const findDelete = () => document.querySelector<HTMLElement>('.SubTaskRow [aria-label="Delete"]');
    (await vi.waitUntil(findDelete, { timeout: 90_000 })).focus();
    await userEvent.keyboard('{Enter}');
    await expect.element(button('Add a new subtask')).toHaveFocus();
  });

  test('stays in the view when the focused button removes itself', async () => {
    await renderApplication(RECORDS);
    // Clearing removes Ferns and Bins, the only checked tasks, so the button has nothing left to
    // clear and disappears while it has the focus.
    await focus('Clear completed');
    await userEvent.keyboard('{Enter}');
    await expect.element(button('Kettle')).toHaveFocus();
  });

  test.each([
    ['Set', () => press('Set')],
    ['Escape', () => userEvent.keyboard('{Escape}')],
  ])('returns to the reminder after leaving the repeat menu with %s', async (_, leave) => {
    await renderApplication(RECORDS);
    await press('Remind me');
    await press('Recurring');
    await expect.element(page.getByRole('checkbox', { name: 'Daily' })).toHaveFocus();
    await leave();
    // The menu has to be gone before the focus is checked, since it holds the focus while it is
    // open.
    await expect.poll(() => screen.queryByRole('dialog')).toBeNull();
    await expect.poll(() => document.activeElement?.closest('.TaskReminder')).toBeTruthy();
  });

  test.each([
    ['move', 'Change list', 'Allotment'],
    ['completion', 'Mark as complete', undefined],
  ])('stays in the view after a batch %s has emptied the selection', async (_, name, choice) => {
    await renderApplication(RECORDS);
    await link('Household').first().click();
    await expect.element(link('Household').first()).toHaveAttribute('aria-current', 'page');
    await focus('Kettle');
    // Alt+B starts the selection while Kettle has the focus, and pressing Gate then extends it.
    await userEvent.keyboard('{Alt>}b{/Alt}');
    await press('Gate');
    const toolbar = page.getByRole('region', { name: /multi/i });
    const action = toolbar.getByRole('button', { name });
    await expect.element(action).toBeEnabled();
    action.element().focus();
    await userEvent.keyboard('{Enter}');
    // Moving needs a target list, whereas completing acts at once and has no choice to press.
    if (choice) await press(choice);
    await expect.element(toolbar).not.toBeInTheDocument();
    // The two actions leave different rows behind, so any enabled element inside `main` will do.
    // The page's body, where a lost focus ends up, doesn't match.
    await expect.poll(() => document.activeElement?.matches('main :not(:disabled)')).toBe(true);
  });

  test('takes the pane along when the arrow keys move it', async () => {
    await renderApplication(RECORDS);
    await button('Kettle').click();
    await userEvent.keyboard('{ArrowDown}');
    await expect.element(page.getByRole('textbox', { name: 'Title' })).toHaveValue('Gate');
    await expect.element(button('Gate')).toHaveFocus();
  });

  test('goes to the title of the task that an arrow key has opened, without waiting for a frame', async () => {
    await renderApplication(RECORDS);
    await button('Kettle').click();
    await expect.element(page.getByRole('textbox', { name: 'Title' })).toHaveValue('Kettle');
    // The arrow opens Gate, and Alt+Shift+T then asks for the title. The events are dispatched
    // directly, since simulated typing could let a frame pass between them.
    for (const init of [
      { key: 'ArrowDown' },
      { key: 'Alt', code: 'AltLeft', altKey: true },
      { key: 'T', code: 'KeyT', altKey: true, shiftKey: true },
    ]) {
      // The target is read anew for each key, because the arrow key moves the focus.
      document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { ...init, bubbles: true }));
      // React renders in microtasks, which run before the next frame.
      for (const _ of range(10)) await null;
    }
    expect(document.activeElement).toHaveProperty('value', 'Gate');
  });
});

test('quick add falls back to its own list when the chosen list was archived elsewhere', async () => {
  const { sync, desktop } = await renderApplication(RECORDS);
  await button('Add Task').click();
  await expect.poll(() => (document.activeElement as HTMLElement).isContentEditable).toBe(true);
  // `/Allot` followed by Enter picks the list Allotment and leaves the task unsent.
  await userEvent.keyboard('Milk /Allot{Enter}');
  // Removes the chosen list as a change from elsewhere would. The test then waits for its link to
  // disappear, so that the last Enter can't come before the removal.
  desktop.receive({}, { category: ['garden'] });
  await expect.element(link('Allotment')).not.toBeInTheDocument();
  await userEvent.keyboard('{Enter}');
  // A map keeps the order of insertion, so the last value is the task just added. It must be in
  // `house`, the default list, and not in the removed `garden`.
  await expect
    .poll(() => [...sync.read().task.values()].at(-1))
    .toMatchObject({ title: 'Milk', categoryId: 'house' });
});
