/*
 * Checks what a task row displays and when it reports status changes, using `renderTask` to build
 * a store, a task and a mock `onStatusChange`. The table tests cover the date format of reminders
 * and the number of labels. The last two tests use fake timers to follow a delayed status change
 * through a second click, an unmount and a page unload.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { TaskAlertType } from '../../../model/enums/TaskAlertType';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import { TaskRecord } from '../../../model/records/TaskRecord';
import { TaskItem, type TaskItemProps } from './TaskItem';

afterEach(cleanup);

/**
 * Wednesday, 10 March 2027, at noon local time. The weekdays and dates expected below are relative
 * to it.
 */
const NOW = new Date(2027, 2, 10, 12).getTime();
/**
 * Six labels, one more than the five dots a row shows, so that the limit takes effect.
 */
const LABELS = [...'abcdef'].map((id) => ({ id, name: `tag ${id}`, color: '#0da5f3' }));

async function renderTask(fields: Partial<TaskRecord>, props: Partial<TaskItemProps> = {}) {
  // The deleted label is in the store, whereas the id `unknown` used below is not, so both ways of
  // dropping a label are covered.
  const { wrapper } = await createStoreWrapper({
    label: [...LABELS, { id: 'gone', name: 'tag gone', isDeleted: true }],
  });
  const onStatusChange = vi.fn();
  const task = TaskRecord.create({ id: 'a', title: 'Milk', ...fields });
  const item = (
    <TaskItem task={task} now={NOW} onSelect={() => {}} onStatusChange={onStatusChange} {...props} />
  );
  return { ...render(item, { wrapper }), onStatusChange };
}

// The cases sit on the boundaries of the formats. Earlier days show the full date, today shows
// only the time, and the next six days add the weekday. 16 March is the last of these, and
// midnight on 17 March is back to the full date.
test.each([
  [new Date(2027, 2, 3, 9), 'Mar 03, 2027'],
  [new Date(2027, 2, 9, 9), 'Mar 09, 2027'],
  [new Date(2027, 2, 10, 23, 59), '11:59PM'],
  [new Date(2027, 2, 11, 0, 0), 'Thu 12:00AM'],
  [new Date(2027, 2, 16, 19), 'Tue 7:00PM'],
  [new Date(2027, 2, 17, 0, 0), 'Mar 17, 2027'],
])('a reminder for %s is shown as %s', async (date, text) => {
  const alert = TaskAlertRecord.create({ type: TaskAlertType.OFFSET, offset: 0 });
  await renderTask({ dueDate: date.getTime(), alert });
  expect(screen.getByRole('time').textContent).toBe(text);
});

// The checked row has a valid label but shows no dots, because the default layout renders
// indicators only for unchecked tasks.
test.each([
  ['a row', { labels: [...'abcdef'] }, 'default', 5],
  ['a row with only deleted or unknown labels', { labels: ['gone', 'unknown'] }, 'default', 0],
  ['a checked row', { labels: ['a'], status: TaskStatus.CHECKED }, 'default', 0],
] as const)('%s shows the expected number of label dots', async (_name, fields, theme, count) => {
  await renderTask(fields, { theme });
  expect(screen.queryAllByRole('img', { name: /^tag/ })).toHaveLength(count);
});

// The limit of five applies to dots only, so all six chips appear on a card.
test('a card shows the names of all its labels', async () => {
  await renderTask({ labels: [...'abcdef'] }, { theme: 'card' });
  expect(screen.getAllByText(/^tag/)).toHaveLength(6);
});

test('a delayed status change shows immediately, and every click is reported even after unmount', async () => {
  const { onStatusChange, unmount } = await renderTask({}, { delayStatusChange: true });
  // Fake timers start after the awaited render, so that the store is created with real ones.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  fireEvent.click(screen.getByRole('checkbox', { checked: false }));
  act(() => void vi.advanceTimersByTime(200));
  // Finding a checked box here proves that the first click is displayed although it is not
  // reported yet.
  fireEvent.click(screen.getByRole('checkbox', { checked: true }));
  expect(onStatusChange).not.toHaveBeenCalled();
  unmount();
  vi.advanceTimersByTime(500);
  // Both changes arrive in click order. The second does not cancel the first, and the unmount at
  // 200 ms drops neither.
  expect(onStatusChange.mock.calls).toEqual([
    ['a', TaskStatus.CHECKED],
    ['a', TaskStatus.UNCHECKED],
  ]);
});

test('a delayed status change is reported immediately and only once when the page unloads', async () => {
  const { onStatusChange } = await renderTask({}, { delayStatusChange: true });
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  fireEvent.click(screen.getByRole('checkbox'));
  // A page that is going away may not live until the timer fires, so the pending change has to be
  // reported during this event.
  fireEvent(window, new Event('pagehide'));
  expect(onStatusChange.mock.calls).toEqual([['a', TaskStatus.CHECKED]]);
  // Passing the delay afterwards shows that the timer does not report the change a second time.
  act(() => void vi.advanceTimersByTime(500));
  expect(onStatusChange).toHaveBeenCalledOnce();
});
