import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import type { FieldEditorProps, LocationValue } from './FieldEditorProps';
import { FieldInput } from './FieldInput';
import { useFieldText } from './useFieldText';

export function LocationField({
  value,
  onChange,
  disabled = false,
  ...frame
}: FieldEditorProps<LocationValue>) {
  const storedText = value?.name ?? '';
  const inputProps = useFieldText({
    storedText,
    disabled,
    onCommit(text) {
      if (text !== storedText) onChange(text ? { name: text } : null);
    },
  });
  return (
    <FieldInput
      {...frame}
      type={CustomFieldType.Location}
      disabled={disabled}
      isEmpty={!inputProps.value}
      inputProps={{ ...inputProps, dir: 'auto' }}
    />
  );
}
