/*
 * Edits a number as text written in the user's locale. The text, its validity and its saving come
 * from useParsedText, which works with the two converters given here, and its result is passed on
 * to the input of FieldInput.
 */
import { useRef } from 'react';
import { parseDecimal, toDecimalText } from '../../../../base/decimalText';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { separatePastedCells } from '../../../kit/fields/separatePastedCells';
import { useSelectOnClick } from '../../../kit/fields/useSelectOnClick';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldInput } from './FieldInput';
import { useParsedText } from './useParsedText';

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
  const { inputProps, isInvalid } = useParsedText({
    value,
    updateTime,
    disabled,
    draftKey,
    onChange,
    // In a locale that groups with commas, "1,200" gives 1200 but "12,5" gives 12.5. Null marks
    // the text as invalid.
    parse: (text) => parseDecimal(text, locale),
    format: (number) => toDecimalText(number, locale),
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
