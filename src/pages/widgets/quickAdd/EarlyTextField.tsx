import { type KeyboardEvent, useRef } from 'react';
import './EarlyTextField.css';

interface EarlyTextFieldProps {
  placeholder: string;
  /** Called with everything typed so far, split at each Enter. The last entry has not been submitted. */
  onChange: (input: readonly string[]) => void;
  /** Called on Escape while nothing has been typed. */
  onLeave: () => void;
}

/** Captures typing while the editor is loading, so that no key press is lost or triggers a shortcut. */
export function EarlyTextField({ placeholder, onChange, onLeave }: EarlyTextFieldProps) {
  const entered = useRef<string[]>([]);

  const handleKeyDown = (event: KeyboardEvent<HTMLTextAreaElement>) => {
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'Escape' && !event.currentTarget.value && entered.current.length === 0) {
      event.stopPropagation();
      onLeave();
    }
    if (event.key !== 'Enter') return;
    event.preventDefault();
    entered.current.push(event.currentTarget.value);
    event.currentTarget.value = '';
    onChange([...entered.current, '']);
  };

  return (
    <textarea
      className="EarlyTextField"
      // biome-ignore lint/a11y/noAutofocus: the user has just opened this field.
      autoFocus
      rows={1}
      dir="auto"
      aria-label={placeholder}
      placeholder={placeholder}
      data-private="lipsum"
      onChange={(event) => onChange([...entered.current, event.target.value])}
      onKeyDown={handleKeyDown}
    />
  );
}
