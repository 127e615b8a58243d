/*
 * Puts the heap through a fixed sequence of insertions, replacements and deletions and compares it
 * with a plain array kept beside it.
 */
import { expect, test } from 'vitest';
import { NotificationType } from '../../model/enums/NotificationType';
import { NotificationManagerNotifications } from './NotificationManagerNotifications';

test('after many moves and deletions, notifications come due by date, the newest first among equals', () => {
  const notifications = new NotificationManagerNotifications();
  let expected: { id: string; dueDate: number }[] = [];
  for (let step = 0; step < 2000; step++) {
    // The IDs repeat after 301 steps, so later steps replace or delete earlier entries, and 53
    // possible dates make ties frequent.
    const entry = { id: String((step * 37) % 301), dueDate: (step * step * 7 + step) % 53 };
    expected = expected.filter(({ id }) => id !== entry.id);
    if (step % 5 === 0) {
      notifications.delete(entry.id);
    } else {
      notifications.set({ ...entry, type: NotificationType.TASK_REMINDER, title: '' });
      expected.unshift(entry);
    }
  }
  // The sort is stable, so entries with equal dates stay in the newest-first order that unshift
  // gave them.
  expected.sort((a, b) => a.dueDate - b.dueDate);
  expect(notifications.valuesByDueDateRange(10, 25)).toMatchObject(
    expected.filter(({ dueDate }) => dueDate >= 10 && dueDate <= 25),
  );
  expect(notifications.takeDue(25)).toMatchObject(expected.filter(({ dueDate }) => dueDate <= 25));
  expect(notifications.takeDue(99)).toMatchObject(expected.filter(({ dueDate }) => dueDate > 25));
});
