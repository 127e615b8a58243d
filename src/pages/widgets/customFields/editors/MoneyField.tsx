import { useState } from 'react';
import { cleanDecimalText, parseDecimal, toDecimalText } from '../../../../base/decimalText';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { TextField } from '../../../kit/fields/TextField';
import { Select } from '../../../kit/selects/Select';
import type { FieldEditorProps, MoneyValue } from './FieldEditorProps';
import { FieldForm } from './FieldForm';
import { PopoverField } from './PopoverField';
import { useFieldDraft } from './useFieldDraft';
import { hasContent } from './useFieldText';

const DEFAULT_CURRENCY = 'USD';
const CURRENCIES = Intl.supportedValuesOf('currency').map((code) => ({ value: code, label: code }));

interface Draft {
  amount: string;
  currency: string;
  /** The update time of the value that the user started from. */
  updateTime: number | undefined;
}

/**
 * An amount and its currency. Closing the popover commits them. An invalid amount isn't saved, but stays until the user
 * corrects it.
 */
export function MoneyField({
  value,
  updateTime,
  onChange,
  draftKey,
  ...frame
}: FieldEditorProps<MoneyValue>) {
  const { formatMessage, formatPrice, locale } = useI18n();
  const [edited, setEdited] = useState<Draft | null>(null);
  const [unsaved, keep] = useFieldDraft<Draft>(draftKey, value);
  const draft = edited ??
    unsaved ?? {
      updateTime,
      amount: value ? toDecimalText(value.amount, locale) : '',
      currency: value?.currency ?? DEFAULT_CURRENCY,
    };
  // In "5m", the letter stands for millions here, and not for metres.
  const amount = parseDecimal(draft.amount.toUpperCase(), locale);
  const isInvalid = amount === null && hasContent(draft.amount);

  const format = ({ amount: stored, currency }: MoneyValue) => {
    const isKnown = CURRENCIES.some((known) => known.value === currency);
    // `Intl` throws for a malformed code.
    return isKnown ? formatPrice(stored, currency) : `${stored} ${currency}`;
  };
  const commit = () => {
    setEdited(null);
    keep(isInvalid ? draft : null);
    const outdatedTime = draft.updateTime === updateTime ? undefined : (draft.updateTime ?? 0);
    if (!draft.amount) onChange(null, outdatedTime);
    else if (amount !== null) onChange({ amount, currency: draft.currency }, outdatedTime);
  };
  return (
    <PopoverField
      {...frame}
      type={CustomFieldType.Currency}
      text={unsaved ? `${unsaved.amount} ${unsaved.currency}` : value ? format(value) : ''}
      isEmpty={!value || unsaved !== null}
      onOpen={() => setEdited(null)}
      onClose={commit}
    >
      {(close) => (
        <FieldForm onSubmit={close}>
          <TextField
            inputMode="decimal"
            className={isInvalid ? 'FieldForm__invalidInput' : undefined}
            aria-label={formatMessage('_.placeholders.amount')}
            placeholder={formatMessage('_.placeholders.amount')}
            value={draft.amount}
            onChange={(text) => setEdited({ ...draft, amount: cleanDecimalText(text) })}
            autoFocus="select"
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
