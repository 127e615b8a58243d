import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { cleanDecimalText, parseDecimal, toDecimalText } from './decimalText';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldInput } from './FieldInput';
import { useFieldText } from './useFieldText';

const MAX_FRACTION_DIGITS = 3;

export function NumberField({ value, onChange, disabled = false, ...frame }: FieldEditorProps<number>) {
  const inputProps = useFieldText({
    storedText: value === null ? '' : toDecimalText(value, MAX_FRACTION_DIGITS),
    disabled,
    clean: cleanDecimalText,
    onCommit(text) {
      const number = parseDecimal(text);
      if (!text || number !== null) onChange(number);
    },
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
