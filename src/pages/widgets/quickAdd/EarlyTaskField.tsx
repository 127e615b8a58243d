import { Plus } from 'lucide-react';
import { type KeyboardEvent, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import './EarlyTaskField.css';

interface EarlyTaskFieldProps {
  /** Gets the texts between the presses of Enter; the last is still being typed. */
  onChange: (input: readonly string[]) => void;
}

/** Takes the keys while the editor is loading, so that none is lost or taken for a shortcut. */
export function EarlyTaskField({ onChange }: EarlyTaskFieldProps) {
  const placeholder = useI18n().formatMessage('SmartTypeNewTaskModal.buttons.addTask');
  const entered = useRef<string[]>([]);

  const handleKeyDown = (event: KeyboardEvent<HTMLTextAreaElement>) => {
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
    event.preventDefault();
    entered.current.push(event.currentTarget.value);
    event.currentTarget.value = '';
    onChange([...entered.current, '']);
  };

  return (
    <div className="AddTask__line">
      <Plus className="AddTask__icon" aria-hidden />
      <textarea
        className="EarlyTaskField"
        // biome-ignore lint/a11y/noAutofocus: the user has just asked for this field.
        autoFocus
        rows={1}
        dir="auto"
        aria-label={placeholder}
        placeholder={placeholder}
        data-private="lipsum"
        onChange={(event) => onChange([...entered.current, event.target.value])}
        onKeyDown={handleKeyDown}
      />
    </div>
  );
}
