import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { isValidEmail } from '../../../kit/fields/isValidEmail';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldInput } from './FieldInput';
import { useFieldText } from './useFieldText';

/** An invalid address is dropped when the user leaves the field. */
export function EmailField({
  value,
  updateTime,
  onChange,
  disabled = false,
  ...frame
}: FieldEditorProps<string>) {
  const { inputProps } = useFieldText({
    storedText: value ?? '',
    updateTime,
    disabled,
    isValid: (text) => !text || isValidEmail(text),
    onCommit: onChange,
  });
  const text = inputProps.value;
  return (
    <FieldInput
      {...frame}
      type={CustomFieldType.Email}
      disabled={disabled}
      isEmpty={!text}
      isInvalid={!isValidEmail(text)}
      inputProps={{ ...inputProps, type: 'email' }}
    />
  );
}
