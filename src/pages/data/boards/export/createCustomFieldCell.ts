import type { I18nFormats } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { getInitialCountryCode } from '../../../kit/fields/phone/getInitialCountryCode';
import { formatPhoneNumber } from '../../../kit/fields/phone/phoneNumbers';
import { getCustomFieldTextValue } from '../../customFields/customFieldValue';
import { createDateCell, type ExportCell } from './ExportCell';

/** The singular names that `Intl` uses for the units of a duration. */
const INTL_UNITS: Partial<Record<string, string>> = {
  minutes: 'minute',
  hours: 'hour',
  days: 'day',
  weeks: 'week',
};

/** Returns the value of a custom field as people read it, without requiring that its data is complete. */
export function createCustomFieldCell(
  field: CustomFieldRecord,
  storedValue: unknown,
  { formatNumber }: Pick<I18nFormats, 'formatNumber'>,
): ExportCell {
  if (storedValue === null || typeof storedValue !== 'object') return { text: '' };
  const value = storedValue as Readonly<Record<string, unknown>>;
  const createNumberCell = (number: unknown, getText: (number: number) => string = String): ExportCell =>
    typeof number === 'number' ? { text: getText(number), number } : { text: '' };

  switch (field.type) {
    case CustomFieldType.Number:
      return createNumberCell(value.number);
    case CustomFieldType.Rating:
      return createNumberCell(value.rating);
    case CustomFieldType.Progress: {
      const { text, number } = createNumberCell(value.progress, (progress) => `${progress}%`);
      return number === undefined ? { text } : { text, number: number / 100, numberFormat: '0%' };
    }
    case CustomFieldType.Currency: {
      const currency = String(value.currency ?? '').replace(/[^A-Za-z]/g, '');
      const cell = createNumberCell(value.amount, (amount) => `${amount} ${currency}`.trim());
      return currency ? { ...cell, currency, numberFormat: `#,##0.00 "${currency}"` } : cell;
    }
    case CustomFieldType.Duration: {
      if (typeof value.amount !== 'number') return { text: '' };
      const unit = INTL_UNITS[String(value.unit)];
      return {
        text: unit
          ? formatNumber(value.amount, { style: 'unit', unit, unitDisplay: 'long' })
          : String(value.amount),
      };
    }
    case CustomFieldType.Date:
      return createDateCell(value.date == null ? null : String(value.date));
    case CustomFieldType.Dropdown: {
      const options = field.properties?.dropdownOptions as
        | readonly { id: string; name: string }[]
        | undefined;
      return { text: options?.find(({ id }) => id === value.dropdownOption)?.name ?? '' };
    }
    case CustomFieldType.Link: {
      const [name, url] = [String(value.displayName ?? ''), String(value.url ?? '')];
      return { text: name && url && name !== url ? `${name} (${url})` : url || name };
    }
    case CustomFieldType.Phone: {
      const text = getCustomFieldTextValue(value) ?? '';
      return { text: formatPhoneNumber(text, getInitialCountryCode()) ?? text };
    }
    default:
      return { text: getCustomFieldTextValue(value) ?? '' };
  }
}
