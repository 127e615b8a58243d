import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { TextField } from '../../../kit/fields/TextField';
import { Select } from '../../../kit/selects/Select';
import { cleanDecimalText, parseDecimal, toDecimalText } from './decimalText';
import type { FieldEditorProps, MoneyValue } from './FieldEditorProps';
import { FieldForm } from './FieldForm';
import { PopoverField } from './PopoverField';

const DEFAULT_CURRENCY = 'USD';
const CURRENCIES = Intl.supportedValuesOf('currency').map((code) => ({ value: code, label: code }));

interface Draft {
  amount: string;
  currency: string;
  /** The update time of the value that the user started from. */
  updateTime: number | undefined;
}

function toDraft(value: MoneyValue | null, updateTime: number | undefined): Draft {
  return {
    updateTime,
    amount: value ? toDecimalText(value.amount) : '',
    currency: value?.currency ?? DEFAULT_CURRENCY,
  };
}

/** An amount and its currency. Closing the popover commits them. */
export function MoneyField({ value, updateTime, onChange, ...frame }: FieldEditorProps<MoneyValue>) {
  const { formatMessage, formatPrice } = useI18n();
  const [edited, setEdited] = useState<Draft | null>(null);
  const draft = edited ?? toDraft(value, updateTime);

  const format = ({ amount, currency }: MoneyValue) => {
    const isKnown = CURRENCIES.some((known) => known.value === currency);
    // `Intl` throws for a malformed code.
    return isKnown ? formatPrice(amount, currency) : `${amount} ${currency}`;
  };
  const commit = () => {
    setEdited(null);
    const amount = parseDecimal(draft.amount);
    const outdatedTime = draft.updateTime === updateTime ? undefined : (draft.updateTime ?? 0);
    if (!draft.amount) onChange(null, outdatedTime);
    else if (amount !== null) onChange({ amount, currency: draft.currency }, outdatedTime);
  };
  return (
    <PopoverField
      {...frame}
      type={CustomFieldType.Currency}
      text={value ? format(value) : ''}
      onOpen={() => setEdited(null)}
      onClose={commit}
    >
      {(close) => (
        <FieldForm onSubmit={close}>
          <TextField
            inputMode="decimal"
            aria-label={formatMessage('_.placeholders.amount')}
            placeholder={formatMessage('_.placeholders.amount')}
            value={draft.amount}
            onChange={(text) => setEdited({ ...draft, amount: cleanDecimalText(text) })}
            autoFocus
          />
          <Select
            aria-label={formatMessage('_.customFields.field.CURRENCY.title')}
            options={CURRENCIES}
            value={draft.currency}
            onChange={(currency) => setEdited({ ...draft, currency })}
          />
        </FieldForm>
      )}
    </PopoverField>
  );
}
