/*
 * Shows a task's sub-tasks as a sortable list under a header, followed by either a field or a
 * button for adding more. The rows come from the store in order, and both key presses and drags
 * end in `move`, which writes a single new position. The new order then comes back through the
 * store subscription. `isAdding` decides between field and button, and a parent component can set
 * it through the ref.
 */
import { type Ref, useCallback, useImperativeHandle, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../i18n/useI18n';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useLostItemDraft } from '../../data/settings/newItemDrafts';
import { useSyncUpdateTasks } from '../../data/tasks/useSyncUpdateTasks';
import { moveBetweenCheckboxes } from '../../kit/focus/moveBetweenCheckboxes';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { DraggableSubtasks } from './DraggableSubtasks';
import { NewSubTaskItem } from './NewSubTaskItem';
import { NewSubTaskItemButton } from './NewSubTaskItemButton';
import { SubTaskGroupHeader } from './SubTaskGroupHeader';
import { SubTaskItem } from './SubTaskItem';
import { useAppendSubTask } from './useAppendSubTask';
import { useSyncSubTasks } from './useSyncSubTasks';

export interface SubTaskGroupHandle {
  /** Opens the field for adding sub-tasks. */
  createNewSubTask(): void;
}

interface SubTaskGroupProps {
  ref?: Ref<SubTaskGroupHandle> | undefined;
  /**
   * The category is used for analytics only.
   */
  task: Pick<TaskRecord, 'id' | 'categoryId'>;
  disabled: boolean;
}

/** The editable list of a task's sub-tasks. */
export function SubTaskGroup({ ref, task, disabled }: SubTaskGroupProps) {
  const addText = useI18n().formatMessage('NewSubTaskItemButton.text');
  const analytics = useAnalytics();
  const subTasks = useSyncSubTasks(task.id);
  const append = useAppendSubTask(task.id);
  const updateTasks = useSyncUpdateTasks();
  const addButton = useRef<HTMLButtonElement>(null);
  // A draft left over from an earlier field opens the field again on the first render. Later
  // values of the draft don't affect this state.
  const [isAdding, setIsAdding] = useState(useLostItemDraft(task.id) !== '');
  // Setting state during rendering makes React render again before it shows anything, so a
  // disabled list doesn't flash the field. The `isAdding` check keeps this from looping.
  if (disabled && isAdding) setIsAdding(false);
  const createNewSubTask = useCallback(() => setIsAdding(true), []);
  useImperativeHandle(ref, () => ({ createNewSubTask }), [createNewSubTask]);

  // `toIndex` is the row's place in the finished list, so the neighbours are looked up with the
  // row taken out. Moving b to 2 in "a b c d" leaves "a c d" and picks a position between c and d.
  // At either end one neighbour is undefined.
  const move = useStableCallback((id: string, toIndex: number) => {
    const others = subTasks.filter((subTask) => subTask.id !== id);
    // An index outside the list or the row's present place writes nothing. `others.length` itself
    // is valid and means the last place.
    if (toIndex < 0 || toIndex > others.length || subTasks[toIndex]?.id === id) return;
    const value = Positioning2.getPositionBetween(others[toIndex - 1]?.position, others[toIndex]?.position);
    updateTasks([{ id, key: 'position', value }]);
  });
  // Sends one event with the number of lines, on top of the event that `append` tracks for each
  // new sub-task.
  const createMultiple = (lines: readonly string[]) => {
    analytics?.track('added_multiple', {
      extra_str1: 'subtask',
      extra_str2: task.categoryId,
      extra_double1: lines.length,
    });
    append(lines);
  };
  const close = ({ hasFocus }: { hasFocus: boolean }) => {
    if (!hasFocus) return setIsAdding(false);
    // The button is mounted only while `isAdding` is false, so the state has to be rendered before
    // the ref can be focused. If the focus has already left the field, it stays where the user put
    // it.
    flushSync(() => setIsAdding(false));
    addButton.current?.focus();
  };

  // This return has to stay below the hooks, which must run in the same order on each render.
  if (disabled && subTasks.length === 0) return null;
  const checkedCount = subTasks.filter(({ status }) => status === TaskStatus.CHECKED).length;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keys move the focus between the controls inside
    <section className="SubTaskGroup" onKeyDown={moveBetweenCheckboxes}>
      <SubTaskGroupHeader
        taskId={task.id}
        checkedCount={checkedCount}
        count={subTasks.length}
        disabled={disabled}
      />
      <DraggableSubtasks tasks={subTasks} handleDragEnd={move}>
        <ul>
          {subTasks.map((subTask, index) => (
            <SubTaskItem key={subTask.id} subTask={subTask} index={index} disabled={disabled} onMove={move} />
          ))}
        </ul>
      </DraggableSubtasks>
      {isAdding && (
        <NewSubTaskItem
          parentId={task.id}
          label={addText}
          onCreate={(title) => append([title])}
          onCreateMultiple={createMultiple}
          onClose={close}
        />
      )}
      {!isAdding && !disabled && (
        <NewSubTaskItemButton ref={addButton} label={addText} onClick={createNewSubTask} />
      )}
    </section>
  );
}
