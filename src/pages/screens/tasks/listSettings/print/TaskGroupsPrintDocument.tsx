import { TaskStatus } from '../../../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../../../model/records/TaskRecord';
import styles from './TaskGroupsPrintDocument.css?inline';
import type { TasksPrintVersionInfo } from './useTasksGetSyncPrintVersionInfo';

export { renderToStaticMarkup } from 'react-dom/server';

interface TaskGroupsPrintDocumentProps {
  listTitle: string;
  activeGroups: TasksPrintVersionInfo['groups'];
  allSubTasks: TasksPrintVersionInfo['subTasks'];
}

/** The printable version of a task view, with an empty checkbox for each task. */
export function TaskGroupsPrintDocument({
  listTitle,
  activeGroups,
  allSubTasks,
}: TaskGroupsPrintDocumentProps) {
  const renderTasks = (tasks: readonly TaskRecord[] | undefined) =>
    tasks && (
      <ul>
        {tasks.map(({ id, title, status }) => (
          <li
            key={id}
            className={status === TaskStatus.CHECKED ? 'TaskGroupsPrintDocument__checked' : undefined}
          >
            <bdi>{title}</bdi>
            {renderTasks(allSubTasks[id])}
          </li>
        ))}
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
