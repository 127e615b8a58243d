/*
 * Renders one sub-task as a row that can be ticked, renamed, dragged, moved with the keyboard and,
 * once checked, deleted. Title edits are held by `useDeferUpdate` until they are committed, while
 * ticking writes to the store at once. A deletion first collapses the row and is written
 * afterwards. The `li` is the sortable node, takes the focus when editing ends, and receives the
 * animation and transition events that finish the search highlight and the deletion.
 */
import { useSortable } from '@dnd-kit/sortable';
import { CSS } from '@dnd-kit/utilities';
import { X } from 'lucide-react';
import { type KeyboardEvent, memo, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { UserSearchCategory } from '../../data/search/UserSearchDocument';
import { useSearchHighlight } from '../../data/search/useSearchHighlight';
import { useSyncSaveText } from '../../data/store/useSyncSaveText';
import { isTaskFieldValid } from '../../data/tasks/isTaskFieldValid';
import { useSyncUpdateTasks } from '../../data/tasks/useSyncUpdateTasks';
import { IconButton } from '../../kit/buttons/IconButton';
import { NotesTextArea } from '../../kit/fields/NotesTextArea';
import { useDeferUpdate } from '../../kit/fields/useDeferUpdate';
import { usePendingWrite } from '../../kit/hooks/usePendingWrite';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import { classNames } from '../../kit/utils/classNames';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { TaskItemCheckbox } from '../checkbox/TaskItemCheckbox';
import { SubTaskRow } from './SubTaskRow';
import './SubTaskItem.css';

/** Milliseconds after which the deletion is written even if the collapse transition never ends. */
const COLLAPSE_TIMEOUT = 400;

/**
 * Other keys give undefined, which `moveByKey` takes as no move.
 */
const MOVE_STEPS: Readonly<Record<string, number>> = { ArrowUp: -1, ArrowDown: 1 };

interface SubTaskItemProps {
  subTask: TaskRecord;
  /**
   * The row's place in the displayed list, from which `moveByKey` works out the target.
   */
  index: number;
  disabled: boolean;
  /**
   * May be called with an index outside the list, which the group ignores, so a row needn't know
   * whether it is first or last.
   */
  onMove: (id: string, toIndex: number) => void;
}

/**
 * Because of `memo`, a change to one sub-task needn't render the other rows, as long as `onMove`
 * keeps its identity.
 */
export const SubTaskItem = memo(function SubTaskItem({ subTask, index, disabled, onMove }: SubTaskItemProps) {
  const { id } = subTask;
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const updateTasks = useSyncUpdateTasks();
  const saveText = useSyncSaveText('task', id);
  const { setNodeRef, node, listeners, transform, transition, isDragging } = useSortable({ id, disabled });
  const [isDeleted, setIsDeleted] = useState(false);
  // Holds the write of a deletion until the row has collapsed. The end of the transition, the
  // timeout or unmounting releases it.
  const deletion = usePendingWrite();
  const isChecked = subTask.status === TaskStatus.CHECKED;

  const [isFound, setIsFound] = useState(false);
  // Runs when the search leads to this sub-task. 'nearest' leaves the scroll position alone if the
  // row is already in view.
  useSearchHighlight(UserSearchCategory.SUB_TASK, id, () => {
    setIsFound(true);
    node.current?.scrollIntoView({ block: 'nearest' });
  });

  const track = (eventName: string) =>
    analytics?.track(eventName, { extra_str1: subTask.parentGlobalTaskId ?? '', extra_str2: id });
  const title = useDeferUpdate({
    storedValue: subTask.title,
    updateTime: subTask.titleUpdateTime,
    isEditable: !disabled && !isChecked,
    // An invalid title is not committed, so clearing "b" and leaving the field keeps "b" in the
    // store.
    isValid: (value) => isTaskFieldValid('title', value),
    onCommit(value, outdatedTime) {
      track('renamed_subtask');
      saveText('title', value, outdatedTime);
    },
  });
  const check = (isNowChecked: boolean) => {
    track(isNowChecked ? 'checked_subtask' : 'unchecked_subtask');
    updateTasks([{ id, key: 'status', value: isNowChecked ? TaskStatus.CHECKED : TaskStatus.UNCHECKED }]);
  };
  // Marks the sub-task as DONE, which takes it off the list, and doesn't erase the record. Written
  // at once, the status would remove the row before its collapse could be seen.
  const remove = () => {
    track('completed_subtask');
    setIsDeleted(true);
    deletion.schedule(() => updateTasks([{ id, key: 'status', value: TaskStatus.DONE }]), COLLAPSE_TIMEOUT);
  };
  // Escape and Enter both end the editing, while Shift+Enter is left to the text field. During
  // composition with an input method, these keys belong to that method and must not end the
  // editing.
  const endEditing = (event: KeyboardEvent) => {
    const isEnd = event.key === 'Escape' || (event.key === 'Enter' && !event.shiftKey);
    if (!isEnd || event.nativeEvent.isComposing) return;
    event.preventDefault();
    // Moving the focus to the row blurs the text field, and its blur handler flushes the title.
    // Escape therefore saves the text just as Enter does, and the arrow keys can go on from this
    // row.
    node.current?.focus();
  };
  // Key presses bubble up from the controls inside the row, so this also works from the checkbox.
  // Without Alt, the arrow keys are left to the group, which moves the focus with them. For the
  // row at index 1, Alt+ArrowDown asks for index 2.
  const moveByKey = (event: KeyboardEvent) => {
    const step = MOVE_STEPS[event.key];
    if (disabled || !event.altKey || !step) return;
    event.preventDefault();
    onMove(id, index + step);
  };

  return (
    <li
      {...listeners}
      ref={setNodeRef}
      className={classNames(
        'SubTaskItem u-row',
        isDragging && 'SubTaskItem--isDragging',
        isDeleted && 'SubTaskItem--isDeleted',
        isFound && 'SubTaskItem__content--blip',
      )}
      style={{ transform: CSS.Translate.toString(transform), transition: isDeleted ? undefined : transition }}
      tabIndex={-1}
      aria-keyshortcuts={disabled ? undefined : 'Alt+ArrowUp Alt+ArrowDown'}
      onKeyDown={moveByKey}
      onAnimationEnd={({ target, currentTarget }) => target === currentTarget && setIsFound(false)}
      onTransitionEnd={({ target, currentTarget }) => target === currentTarget && deletion.flush()}
    >
      <SubTaskRow
        isChecked={isChecked}
        mark={
          <span className="SubTaskItem__control" onPointerDown={preventParentDrag}>
            <TaskItemCheckbox size="small" checked={isChecked} disabled={disabled} onClick={check} />
          </span>
        }
        end={
          isChecked &&
          !disabled && (
            <IconButton
              size="small"
              className="SubTaskItem__delete u-row-tool"
              aria-label={formatMessage('_.buttons.delete')}
              onPointerDown={preventParentDrag}
              onClick={() => {
                // When a row goes away, the next one moves under the pointer. Without this call,
                // the second half of a double click could delete that one as well.
                ignoreDoubleClick();
                remove();
              }}
            >
              <X className="u-small-icon" aria-hidden />
            </IconButton>
          )
        }
      >
        <NotesTextArea
          isPlainUntilEdited
          aria-label={formatMessage('SubTaskItem.title')}
          maxLength={CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH}
          disabled={disabled || isChecked}
          value={title.value}
          onChange={title.setValue}
          onBlur={title.flush}
          onKeyDown={endEditing}
          onPointerDown={preventParentDrag}
        />
      </SubTaskRow>
    </li>
  );
});
