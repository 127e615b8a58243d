import { useRef } from 'react';
import { type DeferredText, useDeferUpdate } from '../../kit/fields/useDeferUpdate';

export interface PaneText extends DeferredText {
  /** Called for every key. */
  onChange?: ((text: string) => void) | undefined;
  /** Called on blur if the user typed. */
  onEdited?: (() => void) | undefined;
}

/** Returns the props for a title or note field. Call it in the field itself, so that a key renders nothing else. */
export function usePaneText({ onChange, onEdited, ...text }: PaneText) {
  const isEdited = useRef(false);
  const { value, setValue, flush } = useDeferUpdate(text);
  return {
    value,
    onChange(nextValue: string) {
      isEdited.current = true;
      setValue(nextValue);
      onChange?.(nextValue);
    },
    onBlur() {
      if (isEdited.current) onEdited?.();
      isEdited.current = false;
      flush();
    },
  };
}
