import { identity } from 'es-toolkit';
import type { ChangeEvent } from 'react';
import { type DeferredText, useDeferUpdate } from '../../../kit/fields/useDeferUpdate';
import { leaveFieldWithKey } from '../../../kit/focus/fieldFrame';
import { useBeforeLeave } from '../../../kit/hooks/useBeforeLeave';
import { useFieldDraft } from './useFieldDraft';

interface FieldTextOptions extends Pick<DeferredText, 'updateTime' | 'toStored' | 'onCommit'> {
  storedText: string;
  disabled: boolean;
  /** Removes what can't be part of the value while the user types. */
  clean?: ((text: string) => string) | undefined;
  isValid?: DeferredText['isValid'] | undefined;
  /** Invalid text is kept under this key. */
  draftKey?: string | undefined;
}

const isAlwaysValid = () => true;

/** Whether there is more than a lone sign, which is not worth keeping. */
export function hasContent(text: string): boolean {
  return /[\p{L}\p{N}]/u.test(text);
}

/**
 * Holds the text of a field, which is saved like any other text. An invalid one isn't saved, but it stays in the field
 * until the user corrects it.
 */
export function useFieldText({
  storedText,
  disabled,
  clean,
  isValid = isAlwaysValid,
  draftKey,
  ...text
}: FieldTextOptions) {
  const [unsaved, keep] = useFieldDraft<string>(draftKey, storedText, identity);
  const edit = useDeferUpdate({ ...text, storedValue: storedText, isEditable: !disabled, isValid });
  const value = unsaved ?? edit.value;
  const isInvalid = !isValid(value);

  const keepInvalid = () => keep(isInvalid && value !== storedText && hasContent(value) ? value : null);
  useBeforeLeave(keepInvalid);
  const setValue = (typed: string) => {
    keep(null);
    edit.setValue(clean ? clean(typed) : typed);
  };
  /** Call when the user leaves the field. */
  const leave = () => {
    keepInvalid();
    edit.flush();
  };
  return {
    value,
    isInvalid,
    setValue,
    leave,
    discard: edit.discard,
    inputProps: {
      value,
      disabled,
      onChange: ({ target }: ChangeEvent<HTMLInputElement>) => setValue(target.value),
      onKeyDown: leaveFieldWithKey,
      onBlur: leave,
    },
  };
}
