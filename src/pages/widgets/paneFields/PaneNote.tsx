import { useI18n } from '../../../i18n/useI18n';
import { TASK_NOTE_MAX_LENGTH } from '../../../model/config/limits';
import { NotesTextArea } from '../../kit/fields/NotesTextArea';
import { NAME_FRAME_PROPS } from '../../kit/focus/fieldFrame';
import { type PaneText, usePaneText } from './usePaneText';
import './PaneNote.css';

interface PaneNoteProps {
  text: PaneText;
  disabled?: boolean | undefined;
  readOnly?: boolean | undefined;
}

/** The editable note of a task or card. */
export function PaneNote({ text, ...fieldProps }: PaneNoteProps) {
  const { formatMessage } = useI18n();
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only forwards focus to the field
    <div
      className="PaneNote"
      {...NAME_FRAME_PROPS}
      onMouseDown={(event) => {
        if (event.target !== event.currentTarget) return;
        event.preventDefault();
        event.currentTarget.querySelector('textarea')?.focus();
      }}
    >
      <NotesTextArea
        {...fieldProps}
        {...usePaneText(text)}
        aria-label={formatMessage('_.tasks.note')}
        placeholder={formatMessage('_.tasks.note.placeholder')}
        maxLength={TASK_NOTE_MAX_LENGTH}
      />
    </div>
  );
}
