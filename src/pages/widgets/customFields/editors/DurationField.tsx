import { useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { TextField } from '../../../kit/fields/TextField';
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

export function DurationField({ value, onChange, ...frame }: FieldEditorProps<DurationValue>) {
  const { formatNumber } = useI18n();
  const suffix = UNITS.find((unit) => unit.value === value?.unit)?.suffix ?? '';
  return (
    <PopoverField
      {...frame}
      type={CustomFieldType.Duration}
      text={value ? formatNumber(value.amount) + suffix : ''}
    >
      {(close) => <DurationForm value={value} onChange={onChange} onSubmit={close} />}
    </PopoverField>
  );
}

interface DurationFormProps extends Pick<FieldEditorProps<DurationValue>, 'value' | 'onChange'> {
  onSubmit: () => void;
}

function DurationForm({ value, onChange, onSubmit }: DurationFormProps) {
  const { formatMessage } = useI18n();
  const [typed, setTyped] = useState<string | null>(null);
  // Outlives the value, so that the unit stays when the user deletes the amount to type another.
  const [unit, setUnit] = useState(value?.unit ?? DEFAULT_UNIT);
  if (value && value.unit !== unit) setUnit(value.unit);

  const type = (input: string) => {
    const text = cleanDecimalText(input);
    setTyped(text);
    const amount = parseDecimal(text);
    if (!text) onChange(null);
    else if (amount !== null) onChange({ amount, unit });
  };
  return (
    <FieldForm onSubmit={onSubmit}>
      <TextField
        inputMode="decimal"
        aria-label={formatMessage('_.placeholders.amount')}
        placeholder={formatMessage('_.placeholders.amount')}
        value={typed ?? (value ? toDecimalText(value.amount) : '')}
        onChange={type}
        onBlur={() => setTyped(null)}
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
