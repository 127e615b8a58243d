import { useRef } from 'react';
import { useDeferUpdate } from '../../kit/fields/useDeferUpdate';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

export interface PaneText {
  storedValue: string;
  /** When the service stored `storedValue`. */
  updateTime?: number | null | undefined;
  isValid: (text: string) => boolean;
  /**
   * Called after a pause in typing, on blur, on unmount and when the window closes. If another text was stored
   * while the user typed, `outdatedTime` is the update time of the text that the user started from.
   */
  onCommit: (text: string, outdatedTime?: number) => void;
  /** Called for every key. */
  onChange?: ((text: string) => void) | undefined;
  /** Called on blur if the user typed. */
  onEdited?: (() => void) | undefined;
}

/** Returns the props for a title or note field. Call it in the field itself, so that a key renders nothing else. */
export function usePaneText({ storedValue, updateTime, isValid, onCommit, onChange, onEdited }: PaneText) {
  const isEdited = useRef(false);
  /** What was stored at the first key since the last commit. */
  const original = useRef<{ text: string; updateTime: number }>(null);
  const commit = useStableCallback((text: string) => {
    const isOutdated = original.current?.text !== storedValue;
    onCommit(text, isOutdated ? original.current?.updateTime : undefined);
    original.current = null;
  });
  const { value, setValue, flush } = useDeferUpdate({ storedValue, isValid, onCommit: commit });
  return {
    value,
    onChange(text: string) {
      isEdited.current = true;
      original.current ??= { text: storedValue, updateTime: updateTime ?? 0 };
      setValue(text);
      onChange?.(text);
    },
    onBlur() {
      if (isEdited.current) onEdited?.();
      isEdited.current = false;
      flush();
      original.current = null;
    },
  };
}
