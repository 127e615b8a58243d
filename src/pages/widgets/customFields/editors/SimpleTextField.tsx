/*
 * Edits plain text through useFieldText. It passes no check, so any text counts as valid and can
 * be saved.
 */
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldInput } from './FieldInput';
import { useFieldText } from './useFieldText';

export function SimpleTextField({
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
    // A cleared field is stored as null, not as an empty string.
    onCommit: (text, outdatedTime) => onChange(text || null, outdatedTime),
  });
  return (
    <FieldInput
      {...frame}
      type={CustomFieldType.Text}
      disabled={disabled}
      isEmpty={!inputProps.value}
      inputProps={{ ...inputProps, dir: 'auto' }}
    />
  );
}
