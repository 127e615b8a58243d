/*
 * Edits an amount of money and its currency in a popover. Typing and choosing a currency change
 * only a local draft, which is parsed on each render. Closing the popover commits a valid amount,
 * clears the value if the amount is blank, or keeps an invalid draft for the next time. The closed
 * field shows such a draft instead of the stored price.
 */
import { useState } from 'react';
import { toDecimalText } from '../../../../base/decimalText';
import { parseMoney } from '../../../../base/parseMoney';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { separatePastedCells } from '../../../kit/fields/separatePastedCells';
import { TextField } from '../../../kit/fields/TextField';
import { Select } from '../../../kit/selects/Select';
import type { FieldEditorProps, MoneyValue } from './FieldEditorProps';
import { FieldForm } from './FieldForm';
import { PopoverField } from './PopoverField';
import { useFieldDraft } from './useFieldDraft';
import { hasContent } from './useFieldText';

const DEFAULT_CURRENCY = 'USD';
/**
 * Built once when the module loads. It serves as the menu and as the list of codes that can be
 * formatted.
 */
const CURRENCIES = Intl.supportedValuesOf('currency').map((code) => ({ value: code, label: code }));

interface Draft {
  /**
   * The text as typed, so that an amount that can't be parsed survives unchanged.
   */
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
  getCurrency,
  ...frame
}: FieldEditorProps<MoneyValue>) {
  const { formatMessage, formatPrice, locale } = useI18n();
  const [edited, setEdited] = useState<Draft | null>(null);
  // Used only while there is neither a value nor a draft. Opening the popover sets it.
  const [initialCurrency, setInitialCurrency] = useState(DEFAULT_CURRENCY);
  const [unsaved, keep] = useFieldDraft<Draft>(draftKey, value, ({ amount }) => amount);
  // The current edit comes before a kept draft, and that before the stored value. An edit is
  // spread from this object, so it inherits the update time of whatever it began with.
  const draft = edited ??
    unsaved ?? {
      updateTime,
      amount: value ? toDecimalText(value.amount, locale) : '',
      currency: value?.currency ?? initialCurrency,
    };
  const money = parseMoney(draft.amount, draft.currency, locale);
  const isInvalid = money === null && hasContent(draft.amount);

  const format = ({ amount: stored, currency }: MoneyValue) => {
    // A code that is not in the list is shown as it is, so 5 in "ABCD" becomes "5 ABCD".
    const isKnown = CURRENCIES.some((known) => known.value === currency);
    // `Intl` throws for a malformed code.
    return isKnown ? formatPrice(stored, currency) : `${stored} ${currency}`;
  };
  const commit = () => {
    setEdited(null);
    keep(isInvalid ? draft : null);
    // Undefined if the value is still the one that the user started from. If the draft began at
    // time 100 and the value now has 200, this is 100. A draft that began without a time gives 0
    // once the value has one.
    const outdatedTime = draft.updateTime === updateTime ? undefined : (draft.updateTime ?? 0);
    // An invalid amount takes neither branch, so the stored value stays as it is and the text
    // lives on only in the draft.
    if (!draft.amount.trim()) onChange(null, outdatedTime);
    else if (money) onChange(money, outdatedTime);
  };
  return (
    <PopoverField
      {...frame}
      isTyped
      // A right-to-left price would lose its first digits where it is cut off, and so look smaller.
      dir="ltr"
      type={CustomFieldType.Currency}
      text={unsaved ? `${unsaved.amount} ${unsaved.currency}` : value ? format(value) : ''}
      isEmpty={!value || unsaved !== null}
      onOpen={() => {
        setEdited(null);
        // The currency is asked for on each opening, so a new amount begins with the caller's
        // current answer, or with the default if there is none.
        setInitialCurrency(getCurrency?.() ?? DEFAULT_CURRENCY);
      }}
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
            onChange={(amount) => setEdited({ ...draft, amount })}
            autoFocus="select"
            onPaste={separatePastedCells}
          />
          <Select
            aria-label={formatMessage('_.customFields.field.CURRENCY.title')}
            options={CURRENCIES}
            value={money?.currency ?? draft.currency}
            onChange={(currency) => {
              // A typed sign would choose its own currency again.
              const amount = money ? toDecimalText(money.amount, locale) : draft.amount;
              // The amount is now a plain number if it could be parsed, so the chosen currency
              // holds. Text that couldn't be parsed is left for the user to correct.
              setEdited({ ...draft, amount, currency });
            }}
          />
        </FieldForm>
      )}
    </PopoverField>
  );
}
