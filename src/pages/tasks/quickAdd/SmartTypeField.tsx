/*
 * Takes the text of a new task and hands it to onAdd when it is submitted. Text changes flow from
 * the editor into state, which decides both what a submit sends and whether a press elsewhere
 * deactivates or dismisses the field. The id of the next task is made ahead and replaced after
 * each submit, so the field can stay open for several tasks in a row.
 */
import { Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { useI18n } from '../../../i18n/useI18n';
import { TASK_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import { useOnInteractionOutside } from '../../kit/hooks/useOnInteractionOutside';
import { MaxLengthPlugin } from '../smartType/MaxLengthPlugin';
import { SmartTypeTextField, type SmartTypeTextFieldHandle } from '../smartType/SmartTypeTextField';
import type { NewTaskInput } from './NewTaskInput';
import './SmartTypeField.css';

interface SmartTypeFieldProps {
  initialCategoryId: string | null;
  isToolbarVisible: boolean;
  /** There is something to add. */
  onActivate: () => void;
  /** The user went elsewhere and left a text behind, or nothing. */
  onDeactivate: () => void;
  onDismiss: () => void;
  onAdd: (task: NewTaskInput) => void;
  onAddMultiline?: ((input: { lines: readonly string[] }) => void) | undefined;
}

/** The field of the quick-add bar, with what was chosen for the next task. */
export function SmartTypeField({
  initialCategoryId,
  isToolbarVisible,
  onActivate,
  onDeactivate,
  onDismiss,
  onAdd,
}: SmartTypeFieldProps) {
  const { formatMessage } = useI18n();
  const editor = useRef<SmartTypeTextFieldHandle>(null);
  // Passed as a function, so that an id is made on mount and not on every render.
  const [taskId, setTaskId] = useState(() => createGlobalModelId());
  const [text, setText] = useState('');
  // Spaces alone count as nothing: "  " dismisses the field, " a" only deactivates it.
  const insideMarks = useOnInteractionOutside(() => (text.trim() ? onDeactivate() : onDismiss()));

  const change = (next: string) => {
    setText(next);
    // Untrimmed, unlike submit: a single space already activates. Once the parent has set
    // isToolbarVisible, further letters don't call it again.
    if (next && !isToolbarVisible) onActivate();
  };
  const submit = () => {
    const title = text.trim();
    if (!title) return;
    onAdd({ id: taskId, title, categoryId: initialCategoryId, labelIds: [], reminder: null });
    editor.current?.clear();
    // Without a new id, the next Enter would add a second task under the id just used.
    setTaskId(createGlobalModelId());
  };

  return (
    <div className="SmartTypeField" {...insideMarks}>
      <div className="SmartTypeField__line">
        <Plus className="AddTask__icon" aria-hidden />
        <SmartTypeTextField
          ref={editor}
          placeholder={formatMessage('SmartTypeNewTaskModal.buttons.addTask')}
          onChange={change}
          onSubmit={submit}
        >
          <MaxLengthPlugin maxLength={TASK_TITLE_MAX_LENGTH} />
        </SmartTypeTextField>
      </div>
    </div>
  );
}
