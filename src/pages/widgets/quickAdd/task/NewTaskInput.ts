import type { TaskReminder } from '../../../data/reminders/TaskReminder';

/** The task that a quick-add bar submits to its view. */
export interface NewTaskInput {
  /** An unused ID for the new task. */
  readonly id: string;
  readonly title: string;
  /** Null means the view's list or else the user's default list. */
  readonly categoryId: string | null;
  readonly labelIds: readonly string[];
  readonly reminder: TaskReminder | null;
}
