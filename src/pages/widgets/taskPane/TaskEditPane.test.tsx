/*
 * Tests the task pane against a store filled with a small set of lists, labels and tasks. A host
 * component reads the task from the store by ID, so writes by the pane and texts received from
 * elsewhere both come back to it as props. The tests act through accessible names, move a fake
 * clock forward to pass the saving delays, and then compare the stored records. They concentrate
 * on when pending edits are written and on which text wins.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { TaskRecord } from '../../../model/records/TaskRecord';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { useSyncUpdateTasks } from '../../data/tasks/useSyncUpdateTasks';
import { ModalRoot } from '../../kit/modals/ModalRoot';
import { useChangeTaskStatus } from '../subTasks/useChangeTaskStatus';
import { TaskEditPane } from './TaskEditPane';

// Unmounting comes first, while the fake clock is still installed. Timers that are left over then
// run before the real clock returns, so they can't leak into the next test.
afterEach(() => {
  cleanup();
  vi.runOnlyPendingTimers();
  vi.useRealTimers();
});

/**
 * A null ID leaves the pane unmounted but keeps the router and the modal root, which is how the
 * tests close the pane.
 */
function Host({ id }: { id: string | null }) {
  const task = useSyncQueryModelById('task', id);
  const updateTasks = useSyncUpdateTasks();
  const change = useChangeTaskStatus((id, value) => updateTasks([{ id, key: 'status', value }]));
  return (
    <MemoryRouter>
      {task && <TaskEditPane task={task} onTaskStatusChange={change} />}
      <ModalRoot />
    </MemoryRouter>
  );
}

/**
 * The shelf task has one unchecked sub-task, one checked sub-task and two labels, while the gate
 * task has neither sub-tasks nor labels. Tests that need no confirmation dialog on completion use
 * the gate.
 */
async function open(id: string) {
  const { wrapper, sync, desktop } = await createStoreWrapper({
    category: [
      { id: 'house', name: 'Household', position: '8000', isDefault: true },
      { id: 'garden', name: 'Allotment', position: '9000' },
    ],
    label: [
      { id: 'diy', name: 'DIY', color: '#2dc2a8' },
      { id: 'gift', name: 'Gift', color: '#fd7a4c' },
    ],
    task: [
      { id: 'shelf', title: 'Shelf', note: 'Oak', categoryId: 'house', labels: ['diy', 'gift'] },
      { id: 'saw', title: 'Saw', parentGlobalTaskId: 'shelf', position: '8000' },
      { id: 'buy', title: 'Buy', parentGlobalTaskId: 'shelf', position: '9000', status: TaskStatus.CHECKED },
      { id: 'gate', title: 'Gate', categoryId: 'house' },
    ],
  });
  // The fake clock starts only after the awaited store setup, so that the setup runs on real time.
  vi.useFakeTimers();
  const { rerender } = render(<Host id={id} />, { wrapper });
  return {
    desktop,
    show: (next: string | null) => rerender(<Host id={next} />),
    read: (taskId: string) => sync.read().task.get(taskId),
    readAll: () => [...sync.read().task.values()],
  };
}

const field = (name: string) => screen.getByRole<HTMLTextAreaElement>('textbox', { name });
const type = (name: string, value: string) => fireEvent.change(field(name), { target: { value } });
/**
 * Waits for lazily imported modules as well, since a click may open a dialog whose code is not
 * loaded yet.
 */
async function click(name: string): Promise<void> {
  await act(async () => {
    fireEvent.click(screen.getByRole('button', { name }));
    await vi.dynamicImportSettled();
  });
  // A dialog loads in two steps.
  await act(() => vi.dynamicImportSettled());
}
/**
 * The async variant also lets promises settle between timers, so a wait of 0 flushes work that is
 * already due.
 */
const wait = (milliseconds: number) => act(() => vi.advanceTimersByTimeAsync(milliseconds));

type Pane = Awaited<ReturnType<typeof open>>;

// Three ways to leave the pane: unmounting it, switching it to another task, and a pagehide event
// on the window, where the pane stays mounted.
test.each<[string, (pane: Pane) => void]>([
  ['the pane closes', ({ show }) => show(null)],
  ['another task is opened', ({ show }) => show('gate')],
  ['the page unloads', () => fireEvent(window, new Event('pagehide'))],
])('pending edits are written when %s', async (_, leave) => {
  const pane = await open('shelf');
  type('Title', 'Long shelf');
  type('Note', '');
  await click('Delete');
  await click('Add a new subtask');
  type('Add a new subtask', ' Sand ');
  // All four edits are still pending here. Without this check, the test would also pass if they
  // had been written at once.
  expect(pane.desktop.written).toEqual([]);

  leave(pane);
  await wait(0);

  // The deleted sub-task stays in the store with the status DONE, and the new one is stored
  // without the spaces around its title.
  expect(pane.readAll().map(({ title, note, status }) => [title, note, status])).toEqual([
    ['Long shelf', '', 'UNCHECKED'],
    ['Saw', '', 'UNCHECKED'],
    ['Buy', '', 'DONE'],
    ['Gate', '', 'UNCHECKED'],
    ['Sand', '', 'UNCHECKED'],
  ]);
});

test('writes the title once typing pauses, and never writes a blank title', async () => {
  const { desktop, read } = await open('gate');
  // Each new text restarts the delay. The titles are typed at 0, 900 and 1800 ms, so nothing is
  // written by 2700 ms, and a single write follows by 2800 ms.
  for (const title of ['G', 'Ga', 'Garden gate']) {
    type('Title', title);
    await wait(900);
  }
  expect(desktop.written).toHaveLength(0);
  await wait(100);
  expect(desktop.written).toHaveLength(1);

  // The blank text replaces a valid one before the delay ends, so neither is written, and leaving
  // the field brings the stored title back.
  type('Title', 'Garden');
  type('Title', ' ');
  await wait(2000);
  fireEvent.blur(field('Title'));
  expect([field('Title').value, read('gate')?.title]).toEqual(['Garden gate', 'Garden gate']);
});

test('completing a task with unchecked sub-tasks asks for confirmation once and leaves them unchecked', async () => {
  const { read } = await open('shelf');
  await click('Mark as complete');
  await click('Cancel');
  await wait(2000);
  expect(read('shelf')?.status).toBe('UNCHECKED');

  await click('Mark as complete');
  // Takes the last matching button in the document, as more than one dialog may have a Yes button.
  fireEvent.click(screen.getAllByRole('button', { name: 'Yes' }).at(-1) as HTMLElement);
  await wait(800);
  // A further click during the delay does not cancel the completion. The task is still unchecked
  // 1600 ms after the confirmation and is checked by 1700 ms.
  await click('Completed');
  await wait(800);
  expect(read('shelf')?.status).toBe('UNCHECKED');
  await wait(100);
  expect([read('shelf')?.status, read('saw')?.status]).toEqual(['CHECKED', 'UNCHECKED']);
  expect(field('Title').disabled).toBe(true);
  expect(screen.queryByRole('button', { name: 'Add a new subtask' })).toBeNull();

  // Reopening the task has no delay: the status is read right after the click.
  await click('Completed');
  expect(read('shelf')?.status).toBe('UNCHECKED');
});

test('a pending completion is written when the pane closes, but does not restore an archived task', async () => {
  const { read, show } = await open('gate');
  await click('Mark as complete');
  // No time passes between closing the pane and reading the status, so the write must happen
  // during the unmount.
  show(null);
  expect(read('gate')?.status).toBe('CHECKED');

  show('gate');
  // The first click reopens the task and the second starts a new completion, which is still
  // pending when the archiving is confirmed. If it were written later, it would replace DONE with
  // CHECKED.
  await click('Completed');
  await click('Mark as complete');
  await click('Archive');
  await click('Yes');
  await wait(2000);
  expect(read('gate')?.status).toBe('DONE');
});

test('moves the task to another list and does not offer its current list', async () => {
  const { read } = await open('gate');
  await click('Household');
  // With the picker open, the one match is the pane's own button, so the picker does not list the
  // current list.
  expect(screen.getAllByRole('button', { name: 'Household' })).toHaveLength(1);
  await click('Allotment');
  expect(read('gate')?.categoryId).toBe('garden');
});

test('removes labels by their chips and keeps the focus beside them', async () => {
  const { read } = await open('shelf');
  await click('Remove #DIY');
  expect(read('shelf')?.labels).toEqual(['gift']);
  // While chips remain, the button after them gets the focus. Once the last chip is gone, it is
  // the button in the row of fields.
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Add Tag' }));
  await click('Remove #Gift');
  expect(read('shelf')?.labels).toEqual([]);
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Tags' }));
  // Moving the focus to the picker's button must not open the picker.
  expect(screen.queryByRole('dialog')).toBeNull();
});

describe.each([
  ['Title', 'shelf', 'title'],
  ['Note', 'shelf', 'note'],
] as const)('the %s field', (name, id, key) => {
  // Delivers the stored record with just this field replaced, as a change from another device
  // would arrive.
  const receive = ({ desktop, read }: Pane, text: string) =>
    act(async () => desktop.receive({ task: [TaskRecord.create({ ...read(id), [key]: text, dirty: 0 })] }));

  test.each<[string, (pane: Pane) => unknown]>([
    ['is not focused', () => {}],
    ['is focused', () => fireEvent.focus(field(name))],
    [
      'is still focused after saving an edit',
      async ({ desktop }) => {
        // The edit is saved after 1000 ms and confirmed before the other text arrives, so the
        // field has the focus but nothing unsaved.
        fireEvent.focus(field(name));
        type(name, 'Mine');
        await wait(1000);
        desktop.confirmWrites();
      },
    ],
  ])("shows another device's text while it %s, and does not write on leaving", async (_, prepare) => {
    const pane = await open(id);
    await prepare(pane);

    await receive(pane, 'Theirs');
    await wait(100);

    expect(field(name).value).toBe('Theirs');
    // Blurring and closing both write pending text, so each could put an old text back over the
    // received one.
    fireEvent.blur(field(name));
    pane.show(null);
    expect(pane.read(id)?.[key]).toBe('Theirs');
  });

  test('keeps the text that is being typed, and writes it on blur', async () => {
    const pane = await open(id);
    fireEvent.focus(field(name));
    type(name, 'Mine');

    // Unlike in the cases above, the typed text has not been saved yet, so it must survive the
    // received one.
    await receive(pane, 'Theirs');
    await wait(100);

    expect(field(name).value).toBe('Mine');
    fireEvent.blur(field(name));
    expect(pane.read(id)?.[key]).toBe('Mine');
  });
});
