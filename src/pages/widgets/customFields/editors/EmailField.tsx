/*
 * Edits an e-mail address directly in the field. The text hook holds what is typed, cleans and
 * checks it and commits it, and the input component draws the result.
 */
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { isValidEmail } from '../../../kit/fields/isValidEmail';
import { unwrapEmail } from '../../../kit/fields/unwrapEmail';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldInput } from './FieldInput';
import { useFieldText } from './useFieldText';

export function EmailField({
  value,
  updateTime,
  onChange,
  disabled = false,
  draftKey,
  ...frame
}: FieldEditorProps<string>) {
  const { inputProps, isInvalid } = useFieldText({
    storedText: value ?? '',
    updateTime,
    disabled,
    draftKey,
    clean: unwrapEmail,
    // Empty text has to pass, since otherwise the user couldn't remove an address without being
    // told that it is invalid.
    isValid: (text) => !text || isValidEmail(text),
    onCommit: onChange,
  });
  return (
    <FieldInput
      {...frame}
      type={CustomFieldType.Email}
      disabled={disabled}
      isEmpty={!inputProps.value}
      isInvalid={isInvalid}
      inputProps={{ ...inputProps, type: 'email' }}
    />
  );
}
