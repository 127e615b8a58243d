import { useRef } from 'react';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { useSelectOnClick } from '../../../kit/fields/useSelectOnClick';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldInput } from './FieldInput';
import { useDecimalField } from './useDecimalField';

export function NumberField({
  value,
  updateTime,
  onChange,
  disabled = false,
  draftKey,
  ...frame
}: FieldEditorProps<number>) {
  const input = useRef<HTMLInputElement>(null);
  useSelectOnClick(input);
  const { inputProps, isInvalid } = useDecimalField({ value, updateTime, onChange, disabled, draftKey });
  return (
    <FieldInput
      {...frame}
      type={CustomFieldType.Number}
      disabled={disabled}
      isEmpty={!inputProps.value}
      isInvalid={isInvalid}
      inputProps={{ ...inputProps, ref: input, inputMode: 'decimal' }}
    />
  );
}
