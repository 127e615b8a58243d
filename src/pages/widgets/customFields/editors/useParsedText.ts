import { cleanDecimalText } from '../../../../base/decimalText';
import type { FieldEditorProps } from './FieldEditorProps';
import { useFieldText } from './useFieldText';

interface ParsedTextOptions<Value>
  extends Pick<FieldEditorProps<Value>, 'value' | 'updateTime' | 'disabled' | 'draftKey' | 'onChange'> {
  /** Returns null for an invalid text. */
  parse: (text: string) => Value | null;
  format: (value: Value) => string;
}

/** Holds the text of a field for a number, which can have a unit. */
export function useParsedText<Value>({
  value,
  updateTime,
  disabled = false,
  draftKey,
  onChange,
  parse,
  format,
}: ParsedTextOptions<Value>) {
  const toText = (parsed: Value | null) => (parsed === null ? '' : format(parsed));
  return useFieldText({
    storedText: toText(value),
    updateTime,
    disabled,
    draftKey,
    clean: cleanDecimalText,
    isValid: (typed) => !typed || parse(typed) !== null,
    toStored: (typed) => toText(parse(typed)),
    onCommit: (typed, outdatedTime) => onChange(parse(typed), outdatedTime),
  });
}
