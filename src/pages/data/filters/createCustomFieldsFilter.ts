/*
 * Builds predicates for filters on custom fields, whose values come from the filter context and
 * not from the card. The field's type decides how a filter is read: as a date range, as a list of
 * alternatives, or as a condition with an operator and an operand. All value predicates depend on
 * the difference between a missing value record (undefined) and a cleared value (null), which
 * `createValueFilter` establishes.
 */
import { startOfDay } from 'date-fns';
import { cardDueDateFromString } from '../../../model/cards/cardDueDate';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import type { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import { getCustomFieldNumberValue, getCustomFieldTextValue } from '../customFields/customFieldValue';
import type { CardPredicate } from './CardPredicate';
import { comparePhoneFilter } from './comparePhoneFilter';
import { isDateFilterValue } from './DateFilterValue';
import type { CustomFieldFilterValue, ReadonlyCardFilterState } from './FilterState';
import { getDateFilterRange } from './getDateFilterRange';

/** A card's value for a field: undefined if there is no value record, null if the value was cleared. */
type Value = Readonly<Record<string, unknown>> | null | undefined;
type ValuePredicate = (value: Value) => boolean;

/** Returns one predicate for each custom field filter. Filters on unknown fields are skipped. */
export function createCustomFieldsFilter(
  { payload: { customFields } }: ReadonlyCardFilterState,
  customFieldsById: ReadonlyMap<string, CustomFieldRecord>,
  now: number,
): CardPredicate[] {
  return Array.from(customFields ?? []).flatMap(([id, filter]): CardPredicate[] => {
    const field = customFieldsById.get(id);
    if (!field) return [];
    // Date filters are objects, which `createValuePredicate` rejects, so they are handled first.
    if (field.type === CustomFieldType.Date) return createDateFilter(id, filter, now);
    const predicate = createValuePredicate(field.type, filter);
    return predicate ? [createValueFilter(id, predicate)] : [];
  });
}

function createValueFilter(customFieldId: string, predicate: ValuePredicate): CardPredicate {
  return (_card, context) => {
    const record = context?.customFieldValues?.get(customFieldId);
    // A missing record stays undefined, while a record without a value becomes null. "unset"
    // matches only the former, "empty" matches both.
    return predicate(record && ((record.value ?? null) as Value));
  };
}

function createDateFilter(
  customFieldId: string,
  filter: CustomFieldFilterValue,
  now: number,
): CardPredicate[] {
  if (!isDateFilterValue(filter)) return [];
  const range = getDateFilterRange(filter, now);
  return [
    range
      ? createCustomFieldRangeFilter(customFieldId, ...range)
      : createValueFilter(customFieldId, (value) => value == null),
  ];
}

/** Compares whole days. Cards without a date in the field don't match. */
export function createCustomFieldRangeFilter(customFieldId: string, from: number, to: number): CardPredicate {
  return createValueFilter(customFieldId, (value) => {
    if (value?.date == null) return false;
    const day = startOfDay(cardDueDateFromString(String(value.date)).date).getTime();
    // Both ends are inclusive. `day` is the start of a day, so a range that ends at 00:00 still
    // includes its last day.
    return from <= day && day <= to;
  });
}

function createValuePredicate(
  type: CustomFieldType,
  filter: CustomFieldFilterValue,
): ValuePredicate | undefined {
  if (filter == null || isDateFilterValue(filter)) return undefined;
  const entries = typeof filter === 'string' ? [filter] : filter;
  // Without this, `some` on an empty list would reject every card instead of leaving the field
  // unfiltered.
  if (entries.length === 0) return undefined;
  switch (type) {
    case CustomFieldType.Rating:
      return (value) => entries.some((entry) => hasRating(value, entry));
    case CustomFieldType.Dropdown:
      return (value) =>
        entries.some((entry) => (entry === 'unset' ? value === undefined : value?.dropdownOption === entry));
    default:
      return typeof filter === 'string'
        ? createConditionPredicate(type, filter)
        : (value) => entries.some((entry) => matchesPresence(value, entry));
  }
}

function hasRating(value: Value, entry: string): boolean {
  if (entry === 'unset') return value === undefined;
  // A missing or cleared rating counts as 0, so the entry "0" also matches cards that were never
  // rated.
  return String(value?.rating ?? 0) === entry;
}

function matchesPresence(value: Value, entry: string): boolean {
  if (entry === 'set') return value != null;
  // A cleared value matches neither "set" nor "unset". Entries other than these two accept every
  // card.
  return entry !== 'unset' || value === undefined;
}

/** Parses a condition such as "empty" or "contains:milk" into a predicate. */
function createConditionPredicate(type: CustomFieldType, condition: string): ValuePredicate {
  // Only the first colon separates, so the operand may contain more: "ends:k: TWO" gives "ends"
  // and "k: TWO".
  const end = condition.indexOf(':');
  const operator = end === -1 ? condition : condition.slice(0, end);
  if (operator === 'empty') return (value) => value == null;
  if (operator === '!empty') return (value) => value != null;
  if (end === -1) return (value) => matchesPresence(value, condition);

  const operand = condition.slice(end + 1);
  return (value) => {
    if (value == null) {
      // Missing progress counts as 0, so "lt:10" matches and "gt:10" doesn't. For other types a
      // card without a value fails every condition with an operand, even a negated one such as
      // "!eq:5".
      return type === CustomFieldType.Progress && (compareNumbers(operator, 0, operand) ?? false);
    }
    const text = getCustomFieldTextValue(value);
    // Undefined means "not decided here": a phone operator such as "starts" falls back to the
    // plain text comparison, and a value without text goes on to the number comparison.
    const matchesText =
      text === undefined
        ? undefined
        : ((type === CustomFieldType.Phone ? comparePhoneFilter(operator, text, operand) : undefined) ??
          compareTexts(operator, text.toLowerCase(), operand.toLowerCase()));
    // An operator that neither comparison knows accepts the card. This must stay `??`, because
    // `||` would turn a false result into a match.
    return matchesText ?? compareNumbers(operator, getCustomFieldNumberValue(value), operand) ?? true;
  };
}

function compareTexts(operator: string, text: string, operand: string): boolean | undefined {
  switch (operator) {
    case 'eq':
      return text === operand;
    case '!eq':
      return text !== operand;
    case 'contains':
      return text.includes(operand);
    case '!contains':
      return !text.includes(operand);
    case 'starts':
      return text.startsWith(operand);
    case 'ends':
      return text.endsWith(operand);
    default:
      return undefined;
  }
}

function compareNumbers(operator: string, number: number | undefined, operand: string): boolean | undefined {
  if (number === undefined) return undefined;
  // An operand that isn't a number gives NaN, so "eq:many" matches no number and "!eq:many"
  // matches every number.
  const other = Number.parseFloat(operand);
  switch (operator) {
    case 'eq':
      return number === other;
    case '!eq':
      return number !== other;
    case 'gt':
      return number > other;
    case 'lt':
      return number < other;
    default:
      return undefined;
  }
}
