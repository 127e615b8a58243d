import { useRef } from 'react';
import { cleanDecimalText, parseDecimal, toDecimalText } from '../../../../base/decimalText';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { separatePastedCells } from '../../../kit/fields/separatePastedCells';
import { useSelectOnClick } from '../../../kit/fields/useSelectOnClick';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldInput } from './FieldInput';
import { useFieldText } from './useFieldText';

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
  const { locale } = useI18n();
  const parse = (text: string) => parseDecimal(text, locale);
  const toText = (number: number | null) => (number === null ? '' : toDecimalText(number, locale));
  const { inputProps, isInvalid } = useFieldText({
    storedText: toText(value),
    updateTime,
    disabled,
    draftKey,
    clean: cleanDecimalText,
    isValid: (text) => !text || parse(text) !== null,
    toStored: (text) => toText(parse(text)),
    onCommit: (text, outdatedTime) => onChange(parse(text), outdatedTime),
  });
  return (
    <FieldInput
      {...frame}
      type={CustomFieldType.Number}
      disabled={disabled}
      isEmpty={!inputProps.value}
      isInvalid={isInvalid}
      inputProps={{ ...inputProps, ref: input, inputMode: 'decimal', onPaste: separatePastedCells }}
    />
  );
}
