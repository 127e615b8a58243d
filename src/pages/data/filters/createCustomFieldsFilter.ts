import { startOfDay } from 'date-fns';
import { cardDueDateFromString } from '../../../model/cards/cardDueDate';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import type { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import { getCustomFieldNumberValue, getCustomFieldTextValue } from '../customFields/customFieldValue';
import { comparePhoneFilter } from './comparePhoneFilter';
import type { CardPredicate } from './createCardFilter';
import { isDateFilterValue } from './DateFilterValue';
import type { CustomFieldFilterValue, ReadonlyCardFilterState } from './FilterState';
import { getDateFilterRange } from './getDateFilterRange';

/** What a card holds in the field: undefined without a record, null in one that was emptied. */
type Value = Readonly<Record<string, unknown>> | null | undefined;
type ValueTest = (value: Value) => boolean;

/** Gives a test for each filter whose field there is. */
export function createCustomFieldsFilter(
  { payload: { customFields } }: ReadonlyCardFilterState,
  customFieldsById: ReadonlyMap<string, CustomFieldRecord>,
  now: number,
): CardPredicate[] {
  return Array.from(customFields ?? []).flatMap(([id, wanted]): CardPredicate[] => {
    const field = customFieldsById.get(id);
    const test = field && createValueTest(field.type, wanted, now);
    if (!test) return [];
    return [
      (_card, context) => {
        const record = context?.customFieldValues?.get(id);
        return test(record && ((record.value ?? null) as Value));
      },
    ];
  });
}

function createValueTest(
  type: CustomFieldType,
  wanted: CustomFieldFilterValue,
  now: number,
): ValueTest | undefined {
  if (type === CustomFieldType.Date) return createDateTest(wanted, now);
  if (wanted == null || isDateFilterValue(wanted)) return undefined;
  const entries = typeof wanted === 'string' ? [wanted] : wanted;
  switch (type) {
    case CustomFieldType.Rating:
      return (value) => entries.some((entry) => hasRating(value, entry));
    case CustomFieldType.Dropdown:
      return (value) =>
        entries.some((entry) => (entry === 'unset' ? value === undefined : value?.dropdownOption === entry));
    default:
      return typeof wanted === 'string'
        ? createConditionTest(type, wanted)
        : (value) => entries.some((entry) => isSetAs(value, entry));
  }
}

function createDateTest(wanted: CustomFieldFilterValue, now: number): ValueTest | undefined {
  if (!isDateFilterValue(wanted)) return undefined;
  const range = getDateFilterRange(wanted, now);
  if (!range) return (value) => value == null;
  const [from, to] = range;
  return (value) => {
    if (value?.date == null) return false;
    const day = startOfDay(cardDueDateFromString(String(value.date)).date).getTime();
    return from <= day && day <= to;
  };
}

function hasRating(value: Value, entry: string): boolean {
  if (entry === 'unset') return value === undefined;
  return String(value?.rating ?? 0) === entry;
}

function isSetAs(value: Value, entry: string): boolean {
  if (entry === 'set') return value != null;
  return entry !== 'unset' || value === undefined;
}

/** Reads a condition like "empty" or "contains:milk". */
function createConditionTest(type: CustomFieldType, condition: string): ValueTest {
  const end = condition.indexOf(':');
  const operator = end === -1 ? condition : condition.slice(0, end);
  if (operator === 'empty') return (value) => value == null;
  if (operator === '!empty') return (value) => value != null;
  if (end === -1) return (value) => isSetAs(value, condition);

  const operand = condition.slice(end + 1);
  return (value) => {
    if (value == null) {
      return type === CustomFieldType.Progress && (compareNumbers(operator, 0, operand) ?? false);
    }
    const text = getCustomFieldTextValue(value);
    const isTextWanted =
      text === undefined
        ? undefined
        : ((type === CustomFieldType.Phone ? comparePhoneFilter(operator, text, operand) : undefined) ??
          compareTexts(operator, text.toLowerCase(), operand.toLowerCase()));
    return isTextWanted ?? compareNumbers(operator, getCustomFieldNumberValue(value), operand) ?? true;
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
