import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { cleanDecimalText, parseDecimal, toDecimalText } from './decimalText';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldInput } from './FieldInput';
import { useFieldText } from './useFieldText';

const MAX_FRACTION_DIGITS = 3;

function toText(number: number | null): string {
  return number === null ? '' : toDecimalText(number, MAX_FRACTION_DIGITS);
}

export function NumberField({
  value,
  updateTime,
  onChange,
  disabled = false,
  ...frame
}: FieldEditorProps<number>) {
  const { inputProps } = useFieldText({
    storedText: toText(value),
    updateTime,
    disabled,
    clean: cleanDecimalText,
    isValid: (text) => !text || parseDecimal(text) !== null,
    toStored: (text) => toText(parseDecimal(text)),
    onCommit: (text, outdatedTime) => onChange(parseDecimal(text), outdatedTime),
  });
  return (
    <FieldInput
      {...frame}
      type={CustomFieldType.Number}
      disabled={disabled}
      isEmpty={!inputProps.value}
      inputProps={{ ...inputProps, inputMode: 'decimal' }}
    />
  );
}
