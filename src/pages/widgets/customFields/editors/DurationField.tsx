/*
 * Edits an amount of time together with its unit. The typed text is parsed with the current unit
 * and the locale, and the text hook commits the result, while choosing a unit commits directly.
 * The unit is also held in state, which follows the stored value whenever there is one. The closed
 * field shows the stored duration, or the typed text if that is invalid.
 */
import { useState } from 'react';
import { toDecimalText } from '../../../../base/decimalText';
import { parseDuration } from '../../../../base/parseDuration';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { separatePastedCells } from '../../../kit/fields/separatePastedCells';
import { TextField } from '../../../kit/fields/TextField';
import { Select } from '../../../kit/selects/Select';
import type { DurationValue, FieldEditorProps } from './FieldEditorProps';
import { FieldForm } from './FieldForm';
import { PopoverField } from './PopoverField';
import { useParsedText } from './useParsedText';

/**
 * The values are those that a duration stores as its unit. The suffix follows the number in the
 * closed field without a space, so 3 hours are shown as "3h". The text is the name in the menu.
 */
const UNITS: readonly { value: string; suffix: string; text: MessageId }[] = [
  { value: 'minutes', suffix: 'm', text: '_.units.plural.minutes' },
  { value: 'hours', suffix: 'h', text: '_.units.plural.hours' },
  { value: 'days', suffix: 'd', text: '_.units.plural.days' },
  { value: 'weeks', suffix: 'w', text: '_.units.plural.weeks' },
];
const DEFAULT_UNIT = 'hours';

export function DurationField({
  value,
  updateTime,
  onChange,
  draftKey,
  ...frame
}: FieldEditorProps<DurationValue>) {
  const { formatMessage, formatNumber, locale } = useI18n();
  // Outlives the value, so that the unit stays when the user deletes the amount to type another.
  const [unit, setUnit] = useState(value?.unit ?? DEFAULT_UNIT);
  // Setting state while rendering makes React render again at once with the new unit, before it
  // shows anything. The comparison ends this after one extra pass, and a null value leaves the
  // last unit in place.
  if (value && value.unit !== unit) setUnit(value.unit);
  // The result carries a unit of its own, and the select below shows that one. It falls back to
  // the unit in state while the text can't be parsed.
  const parse = (text: string) => parseDuration(text, unit, locale);
  const amount = useParsedText({
    value,
    updateTime,
    disabled: frame.disabled,
    draftKey,
    onChange,
    parse,
    format: (duration) => toDecimalText(duration.amount, locale),
  });
  // A stored unit that is not in the list gets no suffix, so only its number is shown.
  const suffix = UNITS.find((known) => known.value === value?.unit)?.suffix ?? '';
  const text = value ? formatNumber(value.amount) + suffix : '';

  return (
    <PopoverField
      {...frame}
      isTyped
      type={CustomFieldType.Duration}
      text={amount.isInvalid ? amount.value : text}
      isEmpty={!text || amount.isInvalid}
      onClose={amount.leave}
    >
      {(close) => (
        <FieldForm onSubmit={close}>
          <TextField
            inputMode="decimal"
            className={amount.isInvalid ? 'FieldForm__invalidInput' : undefined}
            aria-label={formatMessage('DurationField.amount')}
            placeholder={formatMessage('DurationField.amount')}
            value={amount.value}
            onChange={amount.setValue}
            onBlur={amount.leave}
            autoFocus="select"
            onPaste={separatePastedCells}
          />
          <Select
            aria-label={formatMessage('_.customFields.field.DURATION.title')}
            options={UNITS.map(({ value: unitValue, text: name }) => ({
              value: unitValue,
              label: formatMessage(name),
            }))}
            value={parse(amount.value)?.unit ?? unit}
            onChange={(chosen) => onChange({ amount: value?.amount ?? 0, unit: chosen })}
          />
        </FieldForm>
      )}
    </PopoverField>
  );
}
