import type { ChangeEvent } from 'react';
import { type DeferredText, useDeferUpdate } from '../../../kit/fields/useDeferUpdate';
import { onKeyDownBlur } from './FieldFrame';

interface FieldTextOptions extends Pick<DeferredText, 'updateTime' | 'toStored' | 'onCommit'> {
  storedText: string;
  disabled: boolean;
  /** Removes what can't be part of the value while the user types. */
  clean?: ((text: string) => string) | undefined;
  isValid?: DeferredText['isValid'] | undefined;
}

const isAlwaysValid = () => true;

/** Returns the props of a field's input, which saves what is typed like any other text. */
export function useFieldText({
  storedText,
  disabled,
  clean,
  isValid = isAlwaysValid,
  ...text
}: FieldTextOptions) {
  const { value, setValue, flush, discard } = useDeferUpdate({
    ...text,
    storedValue: storedText,
    isEditable: !disabled,
    isValid,
  });
  return {
    inputProps: {
      value,
      disabled,
      onChange: ({ target }: ChangeEvent<HTMLInputElement>) =>
        setValue(clean ? clean(target.value) : target.value),
      onKeyDown: onKeyDownBlur,
      onBlur() {
        // The field may show a rounded number, which is then also stored.
        if (value === storedText) text.onCommit(value);
        flush();
      },
    },
    flush,
    discard,
  };
}
