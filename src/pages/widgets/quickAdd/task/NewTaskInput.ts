import type { TaskReminder } from '../../../data/reminders/TaskReminder';

/** What the quick-add bar hands to the view that shows it. */
export interface NewTaskInput {
  /** Free for the new task. */
  readonly id: string;
  readonly title: string;
  /** None: the view's or the user's default list. */
  readonly categoryId: string | null;
  readonly labelIds: readonly string[];
  readonly reminder: TaskReminder | null;
}
