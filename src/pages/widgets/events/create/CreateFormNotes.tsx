/*
 * Renders the notes field of a create form with its length limit and a translated placeholder. The
 * text is held by the caller, which receives each edit through `onChange`.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { TASK_NOTE_MAX_LENGTH } from '../../../../model/config/limits';
import { NotesTextArea } from '../../../kit/fields/NotesTextArea';

interface CreateFormNotesProps {
  value: string;
  disabled: boolean;
  onChange: (text: string) => void;
}

/** The note of the new task or card. */
export function CreateFormNotes(props: CreateFormNotesProps) {
  return (
    <NotesTextArea
      {...props}
      maxLength={TASK_NOTE_MAX_LENGTH}
      placeholder={useI18n().formatMessage('_.tasks.note.add.placeholder')}
    />
  );
}
