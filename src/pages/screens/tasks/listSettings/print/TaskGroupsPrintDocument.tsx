/*
 * Renders a view as plain markup: a title, then each group with its tasks, sub-tasks and
 * reminders. A group title that equals the page title is left out. The styles are imported as text
 * and embedded, because the print frame is a document of its own. `renderToStaticMarkup` is
 * exported from here too, so one lazy import brings both.
 */
import { TaskStatus } from '../../../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../../../model/records/TaskRecord';
import styles from './TaskGroupsPrintDocument.css?inline';
import type { TasksPrintVersionInfo } from './useTasksGetSyncPrintVersionInfo';

export { renderToStaticMarkup } from 'react-dom/server';

interface TaskGroupsPrintDocumentProps {
  listTitle: string;
  activeGroups: TasksPrintVersionInfo['groups'];
  allSubTasks: TasksPrintVersionInfo['subTasks'];
  /** Returns when the task rings, or null. */
  formatReminder: (task: TaskRecord) => string | null;
}

/** The printable version of a task view, with an empty checkbox for each task. */
export function TaskGroupsPrintDocument({
  listTitle,
  activeGroups,
  allSubTasks,
  formatReminder,
}: TaskGroupsPrintDocumentProps) {
  // Calls itself for the sub-tasks of each task. A task without any has no entry in `allSubTasks`,
  // and the resulting undefined renders nothing and ends the recursion. Groups hold only unchecked
  // tasks, so the checked style can apply only to sub-tasks.
  const renderTasks = (tasks: readonly TaskRecord[] | undefined) =>
    tasks && (
      <ul>
        {tasks.map((task) => {
          const reminder = formatReminder(task);
          return (
            <li
              key={task.id}
              className={task.status === TaskStatus.CHECKED ? 'TaskGroupsPrintDocument__checked' : undefined}
            >
              <bdi>{task.title}</bdi> {reminder && <small>{reminder}</small>}
              {renderTasks(allSubTasks[task.id])}
            </li>
          );
        })}
      </ul>
    );
  return (
    <article className="TaskGroupsPrintDocument">
      <style>{styles}</style>
      <h1>{listTitle}</h1>
      {activeGroups.map(({ cid, title, tasks }) => (
        <section key={cid}>
          {title !== listTitle && <h2>{title}</h2>}
          {renderTasks(tasks)}
        </section>
      ))}
    </article>
  );
}
