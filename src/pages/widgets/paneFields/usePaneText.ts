import { useRef } from 'react';
import { useDeferUpdate } from '../../kit/fields/useDeferUpdate';

export interface PaneText {
  storedValue: string;
  isValid: (text: string) => boolean;
  /** Called after a pause in typing, on blur, on unmount and when the window closes. */
  onCommit: (text: string) => void;
  /** Called for every key. */
  onChange?: ((text: string) => void) | undefined;
  /** Called on blur if the user typed. */
  onEdited?: (() => void) | undefined;
}

/** Returns the props for a title or note field. Call it in the field itself, so that a key renders nothing else. */
export function usePaneText({ onChange, onEdited, ...options }: PaneText) {
  const isEdited = useRef(false);
  const { value, setValue, flush } = useDeferUpdate(options);
  return {
    value,
    onChange(text: string) {
      isEdited.current = true;
      setValue(text);
      onChange?.(text);
    },
    onBlur() {
      if (isEdited.current) onEdited?.();
      isEdited.current = false;
      flush();
    },
  };
}
