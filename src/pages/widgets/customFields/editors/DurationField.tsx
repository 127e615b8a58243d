import { useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { TextField } from '../../../kit/fields/TextField';
import { useDeferUpdate } from '../../../kit/fields/useDeferUpdate';
import { Select } from '../../../kit/selects/Select';
import { cleanDecimalText, parseDecimal, toDecimalText } from './decimalText';
import type { DurationValue, FieldEditorProps } from './FieldEditorProps';
import { FieldForm } from './FieldForm';
import { PopoverField } from './PopoverField';

const UNITS: readonly { value: string; suffix: string; text: MessageId }[] = [
  { value: 'minutes', suffix: 'm', text: '_.units.plural.minutes' },
  { value: 'hours', suffix: 'h', text: '_.units.plural.hours' },
  { value: 'days', suffix: 'd', text: '_.units.plural.days' },
  { value: 'weeks', suffix: 'w', text: '_.units.plural.weeks' },
];
const DEFAULT_UNIT = 'hours';

function toText(amount: number | null): string {
  return amount === null ? '' : toDecimalText(amount);
}

export function DurationField({ value, updateTime, onChange, ...frame }: FieldEditorProps<DurationValue>) {
  const { formatNumber } = useI18n();
  const suffix = UNITS.find((unit) => unit.value === value?.unit)?.suffix ?? '';
  return (
    <PopoverField
      {...frame}
      type={CustomFieldType.Duration}
      text={value ? formatNumber(value.amount) + suffix : ''}
    >
      {(close) => <DurationForm value={value} updateTime={updateTime} onChange={onChange} onSubmit={close} />}
    </PopoverField>
  );
}

interface DurationFormProps
  extends Pick<FieldEditorProps<DurationValue>, 'value' | 'updateTime' | 'onChange'> {
  onSubmit: () => void;
}

function DurationForm({ value, updateTime, onChange, onSubmit }: DurationFormProps) {
  const { formatMessage } = useI18n();
  // Outlives the value, so that the unit stays when the user deletes the amount to type another.
  const [unit, setUnit] = useState(value?.unit ?? DEFAULT_UNIT);
  if (value && value.unit !== unit) setUnit(value.unit);

  const amountText = useDeferUpdate({
    storedValue: toText(value?.amount ?? null),
    updateTime,
    isValid: (text) => !text || parseDecimal(text) !== null,
    toStored: (text) => toText(parseDecimal(text)),
    onCommit(text, outdatedTime) {
      const amount = parseDecimal(text);
      onChange(amount === null ? null : { amount, unit }, outdatedTime);
    },
  });
  return (
    <FieldForm onSubmit={onSubmit}>
      <TextField
        inputMode="decimal"
        aria-label={formatMessage('DurationField.amount')}
        placeholder={formatMessage('DurationField.amount')}
        value={amountText.value}
        onChange={(text) => amountText.setValue(cleanDecimalText(text))}
        onBlur={amountText.flush}
        autoFocus
      />
      <Select
        aria-label={formatMessage('_.customFields.field.DURATION.title')}
        options={UNITS.map(({ value: unitValue, text }) => ({
          value: unitValue,
          label: formatMessage(text),
        }))}
        value={unit}
        onChange={(chosen) => onChange({ amount: value?.amount ?? 0, unit: chosen })}
      />
    </FieldForm>
  );
}
