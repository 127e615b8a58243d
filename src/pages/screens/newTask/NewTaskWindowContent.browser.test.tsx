/*
 * Drives the new-task window in a real browser with clicks and keys, then reads the created tasks
 * back from the store. Tests start with `renderWindow`, which mounts the content over a fresh
 * store at a fixed `now`, types a title and returns the `onClose` mock and a reader of the tasks.
 * Unmounting stands for hiding the window, and a `pagehide` event for quitting.
 */
import { act, cleanup, render } from '@testing-library/react';
import axe from 'axe-core';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { NewTaskWindowContent } from './NewTaskWindowContent';
import '../../kit/tokens.css';
import '../../kit/base.css';

/** July 2099 is far enough in the future that no due date has passed. The 15th is a Wednesday. */
const at = (day: number, hour: number, minute = 0) => new Date(2099, 6, day, hour, minute).getTime();
/**
 * At 10:20 the next full hour is 11:00, which is the due date expected below whenever no reminder
 * is chosen.
 */
const NOW = at(15, 10, 20);

afterEach(cleanup);

async function renderWindow(now = NOW) {
  // `Old` sorts first and is a default too, but it is deleted. `Work` sorts before `Home`, so a
  // task in `home` proves that the default flag wins over the position.
  const { desktop, wrapper, sync } = await createStoreWrapper({
    category: [
      { id: 'old', name: 'Old', isDeleted: 1, isDefault: true, position: '1' },
      { id: 'work', name: 'Work', position: '2' },
      { id: 'home', name: 'Home', isDefault: true, position: '3' },
    ],
  });
  const onClose = vi.fn();
  render(<NewTaskWindowContent now={now} onClose={onClose} />, { wrapper });
  const title = page.getByRole('textbox', { name: 'I want to…' });
  await title.fill('Buy milk');
  return { desktop, sync, onClose, title, readTasks: () => [...sync.read().task.values()] };
}

test.each([
  [[], at(15, 11), undefined],
  [['Later today'], at(15, 13), 'OFFSET'],
  [['Later today', 'Tomorrow'], at(16, 9), 'OFFSET'],
  [['Tomorrow', 'Tomorrow'], at(15, 11), undefined],
  [['Someday'], null, 'NONE'],
])('creates one task with the expected reminder after clicking %j', async (names, dueDate, alertType) => {
  const { onClose, readTasks } = await renderWindow();
  for (const name of names) await button(name).click();
  // The second click arrives before the window closes, so a single task shows that the form
  // ignores repeated submits.
  await button('Add Task').dblClick();

  const tasks = readTasks().map((task) => [
    task.title,
    task.categoryId,
    task.dueDate || null,
    task.alert?.type,
  ]);
  expect(tasks).toEqual([['Buy milk', 'home', dueDate, alertType]]);
  // Closing waits for an animation frame, so the call has to be polled.
  await expect.poll(() => onClose).toHaveBeenCalledOnce();
});

test('a window that is hidden right after Enter does not close when it is shown again', async () => {
  const { onClose, title, readTasks } = await renderWindow();
  const form = title.element().closest('form');
  // Submitting directly keeps the submit and the unmount below in one synchronous run, with no
  // frame between them.
  act(() => form?.requestSubmit());
  cleanup();
  expect(readTasks()).toMatchObject([{ title: 'Buy milk' }]);
  // The first frame is the one in which the close would have run, and the nested one makes sure
  // that it is over.
  await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
  expect(onClose).not.toHaveBeenCalled();
});

test('a task that is being typed is created when Velmo quits or the session ends, but not when the window hides', async () => {
  const { readTasks } = await renderWindow();
  dispatchEvent(new PageTransitionEvent('pagehide'));
  dispatchEvent(new PageTransitionEvent('pagehide'));
  expect(readTasks()).toMatchObject([{ title: 'Buy milk' }]);
  cleanup();

  const hidden = await renderWindow();
  cleanup();
  expect(hidden.readTasks()).toEqual([]);
});

test('a custom time applies after Set, the proposed one too, and keys in the pickers neither submit nor close the window', async () => {
  // At 15:00 the proposed custom time is 16:00, the "4:00" in the labels below.
  const { onClose, readTasks } = await renderWindow(at(15, 15));
  await expect.element(button('Later today')).not.toBeInTheDocument();
  await button('Custom').click();
  await button('Set').click();
  // A second click removes the proposed time again.
  await button(/^Custom: .*4:00/).click();
  await button('Custom').click();
  // Picking only the day keeps the proposed hour, hence the 20th at 16:00 at the end.
  await page.getByRole('dialog').getByText('20', { exact: true }).click();
  await page.getByRole('textbox', { name: 'Date' }).click();
  await userEvent.keyboard('{Enter}');
  await expect.element(button(/^Custom: .*4:00/)).toHaveAttribute('aria-pressed', 'true');
  await button('Home').click();
  await expect.element(page.getByText('Work')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  expect([readTasks(), onClose.mock.calls]).toEqual([[], []]);

  await button('Add Task').click();
  expect(readTasks()).toMatchObject([{ dueDate: at(20, 16), alert: { type: 'OFFSET' } }]);
});

test('a blank title cannot be submitted, and the form can be submitted again after a failure', async () => {
  const { desktop, sync, title, readTasks } = await renderWindow();
  await title.fill('  ');
  await expect.element(button('Add Task')).toBeDisabled();

  // Without any list, the store has no place for a task.
  const lists = [...sync.read().category.values()];
  // The window read its lists on mount, so it still offers `Home` and the failure comes only when
  // the task is created.
  desktop.receive({}, { category: lists.map(({ id }) => id) });
  await title.fill('Buy milk');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByText(/try again/i)).toBeVisible();
  expect(readTasks()).toEqual([]);

  desktop.receive({ category: lists });
  await button('Home').click();
  await page.getByText('Work').click();
  // The focus has to be back in the title for Enter to submit the form.
  await title.click();
  await userEvent.keyboard('{Enter}');
  expect(readTasks()).toMatchObject([{ title: 'Buy milk', categoryId: 'work' }]);
});

test('all content is inside a landmark', async () => {
  await renderWindow();
  const { violations } = await axe.run(document.body, { runOnly: ['region'] });
  expect(violations.flatMap(({ nodes }) => nodes.map(({ html }) => html))).toEqual([]);
});
