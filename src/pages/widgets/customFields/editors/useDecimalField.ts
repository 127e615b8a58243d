/*
 * Connects the number converters for the user's locale to useFieldText, which holds the text and
 * decides when to save it.
 */
import { cleanDecimalText, parseDecimal, toDecimalText } from '../../../../base/decimalText';
import { useI18n } from '../../../../i18n/useI18n';
import type { FieldEditorProps } from './FieldEditorProps';
import { useFieldText } from './useFieldText';

/** Holds the text of a field for a number, which is written as in the user's language. */
export function useDecimalField({
  value,
  updateTime,
  disabled = false,
  draftKey,
  onChange,
}: Pick<FieldEditorProps<number>, 'value' | 'updateTime' | 'disabled' | 'draftKey' | 'onChange'>) {
  const { locale } = useI18n();
  const parse = (text: string) => parseDecimal(text, locale);
  const toText = (number: number | null) => (number === null ? '' : toDecimalText(number, locale));
  return useFieldText({
    storedText: toText(value),
    updateTime,
    disabled,
    draftKey,
    clean: cleanDecimalText,
    // Empty text is valid although it parses to null, since that is how a number is deleted.
    isValid: (text) => !text || parse(text) !== null,
    // Brings text into the stored spelling: where points group thousands, "1.200" becomes "1200".
    toStored: (text) => toText(parse(text)),
    onCommit: (text, outdatedTime) => onChange(parse(text), outdatedTime),
  });
}
