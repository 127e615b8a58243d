/*
 * Shows a task's title in the pane as an editable field. The stored title and its `updateTime` go
 * down to `PaneTitle`, and committed text comes back through `saveText`, which is bound to the
 * task's id.
 */
import { memo, type Ref } from 'react';
import { TASK_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncSaveText } from '../../data/store/useSyncSaveText';
import { isTaskFieldValid } from '../../data/tasks/isTaskFieldValid';
import type { DynamicTextAreaHandle } from '../../kit/fields/DynamicTextArea';
import { PaneTitle } from '../paneFields/PaneTitle';

interface TaskTitleProps {
  id: string;
  /**
   * The stored title, not the text being typed. The field receives it as `storedValue`.
   */
  title: string;
  updateTime: number | null;
  disabled: boolean;
  titleRef: Ref<DynamicTextAreaHandle>;
}

export const TaskTitle = memo(function TaskTitle({
  id,
  title,
  updateTime,
  disabled,
  titleRef,
}: TaskTitleProps) {
  const analytics = useAnalytics();
  const saveText = useSyncSaveText('task', id);
  return (
    <PaneTitle
      ref={titleRef}
      maxLength={TASK_TITLE_MAX_LENGTH}
      disabled={disabled}
      text={{
        storedValue: title,
        updateTime,
        isEditable: !disabled,
        isValid: (value) => isTaskFieldValid('title', value),
        // `outdatedTime` comes from the field and must be passed on with the value, since
        // `saveText` takes both.
        onCommit: (value, outdatedTime) => saveText('title', value, outdatedTime),
        // Tracked separately from the first click, so opening the field without editing it does
        // not count as a rename.
        onEdited: () => analytics?.track('renamed_task', { extra_str1: id }),
      }}
      onFirstClick={() => analytics?.track('tapped_edit_title', { extra_str1: id })}
    />
  );
});
