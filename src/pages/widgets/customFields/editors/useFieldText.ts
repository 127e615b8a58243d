import { type ChangeEvent, useState } from 'react';
import { useBeforeLeave } from '../../../kit/hooks/useBeforeLeave';
import { onKeyDownBlur } from './FieldFrame';

interface FieldTextOptions {
  storedText: string;
  disabled: boolean;
  /** Removes what can't be part of the value while the user types. */
  clean?: ((text: string) => string) | undefined;
  onCommit: (text: string) => void;
}

/**
 * Holds what is typed into a field's input, and commits it when the input loses the focus or the page closes.
 * Nothing else replaces typed text, not even a value from another device.
 */
export function useFieldText({ storedText, disabled, clean, onCommit }: FieldTextOptions) {
  const [typed, setTyped] = useState<string | null>(null);
  if (disabled && typed !== null) setTyped(null);
  const text = typed ?? storedText;
  useBeforeLeave(() => {
    if (typed !== null && !disabled) onCommit(typed);
  });
  return {
    value: text,
    disabled,
    onChange: ({ target }: ChangeEvent<HTMLInputElement>) =>
      setTyped(clean ? clean(target.value) : target.value),
    onKeyDown: onKeyDownBlur,
    onBlur() {
      setTyped(null);
      onCommit(text);
    },
  };
}
