import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { isValidEmail } from '../../../kit/fields/isValidEmail';
import { useUnmount } from '../../../kit/hooks/useUnmount';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldInput } from './FieldInput';
import { useFieldText } from './useFieldText';
import { useUnsaved } from './useUnsaved';

/** An invalid address isn't saved, but it stays in the field until the user corrects it. */
export function EmailField({
  value,
  updateTime,
  onChange,
  disabled = false,
  draftKey,
  ...frame
}: FieldEditorProps<string>) {
  const { inputProps } = useFieldText({
    storedText: value ?? '',
    updateTime,
    disabled,
    isValid: (text) => !text || isValidEmail(text),
    onCommit: onChange,
  });
  const [unsaved, keep] = useUnsaved<string>(draftKey);
  const text = unsaved ?? inputProps.value;
  const keepInvalid = () => keep(text === value || !text || isValidEmail(text) ? null : text);
  useUnmount(keepInvalid);
  return (
    <FieldInput
      {...frame}
      type={CustomFieldType.Email}
      disabled={disabled}
      isEmpty={!text}
      isInvalid={!isValidEmail(text)}
      inputProps={{
        ...inputProps,
        type: 'email',
        value: text,
        onChange(event) {
          keep(null);
          inputProps.onChange(event);
        },
        onBlur() {
          keepInvalid();
          inputProps.onBlur();
        },
      }}
    />
  );
}
