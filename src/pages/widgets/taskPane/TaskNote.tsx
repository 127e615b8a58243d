/*
 * Connects the note field of a task to the store: the field handles the typing and calls back to
 * validate, save and report an edit.
 */
import { memo } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncSaveText } from '../../data/store/useSyncSaveText';
import { isTaskFieldValid } from '../../data/tasks/isTaskFieldValid';
import { SectionLabel } from '../../kit/layout/SectionLabel';
import { PaneNote } from '../paneFields/PaneNote';

interface TaskNoteProps {
  id: string;
  note: string;
  /**
   * Passed on with the stored text, and null is allowed.
   */
  updateTime: number | null;
  disabled: boolean;
}

export const TaskNote = memo(function TaskNote({ id, note, updateTime, disabled }: TaskNoteProps) {
  const analytics = useAnalytics();
  const saveText = useSyncSaveText('task', id);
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
          isEditable: !disabled,
          // Uses the rules for notes, which differ from those for titles: a note can be cleared,
          // but a blank title is never saved.
          isValid: (value) => isTaskFieldValid('note', value),
          // The field supplies the outdated time, which is handed to the store unchanged.
          onCommit: (value, outdatedTime) => saveText('note', value, outdatedTime),
          onEdited: () =>
            analytics?.track('changed_task_note', { extra_str1: id, extra_str3: 'existing_task' }),
        }}
      />
    </>
  );
});
