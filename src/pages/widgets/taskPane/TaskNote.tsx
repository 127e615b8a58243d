import { memo } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { isTaskFieldValid } from '../../data/tasks/isTaskFieldValid';
import { useSyncUpdateTasks } from '../../data/tasks/useSyncUpdateTasks';
import { getTextEdits } from '../../data/updates/getTextEdits';
import { SectionLabel } from '../../kit/layout/SectionLabel';
import { PaneNote } from '../paneFields/PaneNote';

interface TaskNoteProps {
  id: string;
  note: string;
  updateTime: number | null;
  disabled: boolean;
}

export const TaskNote = memo(function TaskNote({ id, note, updateTime, disabled }: TaskNoteProps) {
  const analytics = useAnalytics();
  const updateTasks = useSyncUpdateTasks();
  return (
    <>
      <SectionLabel>
        <FormattedMessage id="_.tasks.note" />
      </SectionLabel>
      <PaneNote
        disabled={disabled}
        text={{
          storedValue: note,
          updateTime,
          isValid: (value) => isTaskFieldValid('note', value),
          onCommit: (value, outdatedTime) => updateTasks(getTextEdits(id, 'note', value, outdatedTime)),
          onEdited: () =>
            analytics?.track('changed_task_note', { extra_str1: id, extra_str3: 'existing_task' }),
        }}
      />
    </>
  );
});
