/*
 * Shows one opened task: a header with the category name and a close button, then the checkbox and
 * the editable title. It keeps no state of its own. The task comes in through the props and a tick
 * goes out through onStatusChange, while TaskTitle stores changes of the title by itself.
 */
import { Lock, X } from 'lucide-react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useSyncQueryModelById } from '../../data/hooks/useSyncQueryModelById';
import { TaskItemCheckbox } from '../../kit/media/TaskItemCheckbox';
import { ButtonInlineText } from '../../kit/menus/ButtonInlineText';
import type { TaskStatusChange } from '../drag/taskDropTarget';
import { TaskTitle } from './TaskTitle';
import './TaskPane.css';

interface TaskPaneProps {
  task: TaskRecord;
  onStatusChange: TaskStatusChange;
  onClose: () => void;
}

/** The opened task beside its list. */
export function TaskPane({ task, onStatusChange, onClose }: TaskPaneProps) {
  const { formatMessage } = useI18n();
  // Without a category record the header shrinks to the close button.
  const category = useSyncQueryModelById('category', task.categoryId);
  // One flag ticks the box and locks the title, so a checked task must be unchecked before it can
  // be renamed.
  const isChecked = task.status === TaskStatus.CHECKED;
  // The key on TaskTitle gives every task a fresh field: on a switch the old field unmounts and
  // commits its waiting text to the old task, not the new one.
  return (
    <article className="TaskPane">
      <header className="TaskPane__header">
        {category && (
          <>
            <Lock className="u-small-icon" aria-hidden />
            <FormattedMessage id="_.sidebar.title.my-lists" />
            <span aria-hidden>›</span>
            <span className="u-cut" data-private="lipsum">
              {category.name}
            </span>
          </>
        )}
        <ButtonInlineText
          className="TaskPane__close"
          theme="secondary"
          aria-label={formatMessage('_.buttons.close')}
          onClick={onClose}
        >
          <X aria-hidden />
        </ButtonInlineText>
      </header>
      <div className="TaskPane__task">
        <TaskItemCheckbox
          checked={isChecked}
          onClick={(next) => onStatusChange(task.id, next ? TaskStatus.CHECKED : TaskStatus.UNCHECKED)}
        />
        <TaskTitle key={task.id} task={task} disabled={isChecked} />
      </div>
    </article>
  );
}
