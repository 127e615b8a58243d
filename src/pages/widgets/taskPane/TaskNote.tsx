import { memo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { TASK_NOTE_MAX_LENGTH } from '../../../model/config/limits';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { NotesTextArea } from '../../kit/fields/NotesTextArea';
import { SectionLabel } from '../../kit/layout/SectionLabel';
import { useTaskText } from './useTaskText';
import './TaskNote.css';

interface TaskNoteProps {
  id: string;
  note: string;
  disabled: boolean;
}

export const TaskNote = memo(function TaskNote({ id, note, disabled }: TaskNoteProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const text = useTaskText(id, 'note', note, () =>
    analytics?.track('changed_task_note', { extra_str1: id, extra_str3: 'existing_task' }),
  );
  const label = formatMessage('_.tasks.note');
  return (
    <>
      <SectionLabel>{label}</SectionLabel>
      <div className="TaskNote">
        <NotesTextArea
          {...text}
          aria-label={label}
          placeholder={formatMessage('_.tasks.note.placeholder')}
          maxLength={TASK_NOTE_MAX_LENGTH}
          disabled={disabled}
        />
      </div>
    </>
  );
});
