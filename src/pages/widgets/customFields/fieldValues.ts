/*
 * Converts between the object stored for a custom field and the value that the field's editor
 * works with. Reading treats the stored data as unknown: each property passes through a type
 * check, and one that is missing or of the wrong type counts as empty. Writing picks the property
 * names by field type and turns an empty value into null. The two switches must agree on those
 * names, or a saved value would come back empty.
 */
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import type { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import type {
  DurationValue,
  EditorValue,
  LinkValue,
  LocationValue,
  MoneyValue,
} from './editors/FieldEditorProps';

type StoredValue = Readonly<Record<string, unknown>>;

/**
 * An empty string becomes null too, so the `??` fallbacks below also apply to blank names and
 * units.
 */
function toText(value: unknown): string | null {
  return typeof value === 'string' && value !== '' ? value : null;
}

/**
 * Rejects NaN and the infinities as well as numeric strings: 5 passes, '5' gives null.
 */
function toNumber(value: unknown): number | null {
  return typeof value === 'number' && Number.isFinite(value) ? value : null;
}

/** Returns what the field's editor shows for a stored value: null, or 0 for a rating or progress, if it is empty. */
export function resolveValue({ type }: CustomFieldRecord, storedValue: unknown): EditorValue | null {
  // Null, undefined and primitives become an empty object, so every lookup below finds nothing and
  // the field reads as empty.
  const stored: StoredValue =
    storedValue !== null && typeof storedValue === 'object' ? { ...storedValue } : {};
  switch (type) {
    case CustomFieldType.Text:
      return toText(stored.text);
    case CustomFieldType.Email:
      return toText(stored.email);
    case CustomFieldType.Phone:
      return toText(stored.phone);
    case CustomFieldType.Date:
      return toText(stored.date);
    case CustomFieldType.Dropdown:
      return toText(stored.dropdownOption);
    case CustomFieldType.Number:
      return toNumber(stored.number);
    case CustomFieldType.Progress:
      return toNumber(stored.progress) ?? 0;
    case CustomFieldType.Rating:
      return toNumber(stored.rating) ?? 0;
    // The amount decides whether there is a value. { amount: 5 } is read as 5 USD, but a currency
    // without an amount is read as null.
    case CustomFieldType.Currency: {
      const amount = toNumber(stored.amount);
      return amount === null ? null : { amount, currency: toText(stored.currency) ?? 'USD' };
    }
    case CustomFieldType.Duration: {
      const amount = toNumber(stored.amount);
      return amount === null ? null : { amount, unit: toText(stored.unit) ?? 'hours' };
    }
    case CustomFieldType.Link: {
      const url = toText(stored.url);
      // The URL doubles as the title if there is no name. Saving such a link then stores the URL
      // as its `displayName`.
      return url && { title: toText(stored.displayName) ?? url, url };
    }
    case CustomFieldType.Location: {
      const name = toText(stored.displayName);
      if (name === null) return null;
      // The place id is optional, because a location can be just a name. Without a name, the id
      // alone counts as empty.
      return typeof stored.locationId === 'string' ? { name, placeId: stored.locationId } : { name };
    }
    default:
      return null;
  }
}

/** The inverse of `resolveValue`. Null means that the field is empty on the card. */
export function toStoredValue(type: CustomFieldType, value: EditorValue | null): StoredValue | null {
  // A rating or progress of 0 and an empty text are stored as empty, but the number 0 is a value.
  if (value === null || value === '') return null;
  // The compiler doesn't tie `value` to `type`. The casts below hold only if the caller passes the
  // value of this field type's own editor.
  switch (type) {
    case CustomFieldType.Text:
      return { text: value };
    case CustomFieldType.Email:
      return { email: value };
    case CustomFieldType.Phone:
      return { phone: value };
    case CustomFieldType.Date:
      return { date: value };
    case CustomFieldType.Dropdown:
      return { dropdownOption: value };
    case CustomFieldType.Number:
      return { number: value };
    case CustomFieldType.Progress:
      // `resolveValue` reads the missing value back as 0, so the round trip is still exact.
      return value === 0 ? null : { progress: value };
    case CustomFieldType.Rating:
      return value === 0 ? null : { rating: value };
    case CustomFieldType.Currency: {
      const { amount, currency } = value as MoneyValue;
      return { currency, amount };
    }
    case CustomFieldType.Duration: {
      const { amount, unit } = value as DurationValue;
      return { amount, unit };
    }
    case CustomFieldType.Link: {
      const { title, url } = value as LinkValue;
      return { displayName: title, url };
    }
    case CustomFieldType.Location: {
      const { name, placeId } = value as LocationValue;
      // Leaves the key out instead of storing it as undefined, which mirrors how `resolveValue`
      // omits `placeId`.
      return placeId === undefined ? { displayName: name } : { displayName: name, locationId: placeId };
    }
  }
}
