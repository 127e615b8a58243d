/*
 * Translates between the filter values kept in the provider, one per field id, and the shapes that
 * the pills edit: an operator with a value, a date value, or a list of strings. Each exported hook
 * reads the stored value of one field and returns a write function that encodes the new one.
 * Undefined stands for no filter throughout. As a stored value can be a string or a list, each
 * reader copes with both.
 */
import type { I18nFormats } from '../../../../i18n/useI18n';
import {
  type DateFilterValue,
  fromDateFilterValue,
  toDateFilterValue,
} from '../../../data/filters/DateFilterValue';
import type { FilterValue } from '../../../data/filters/FilterState';
import { useCustomFieldFilterContext } from './CustomFieldFilterProvider';

export type FilterOperator = 'eq' | '!eq' | 'contains' | '!contains' | 'gt' | 'lt' | 'empty' | '!empty';

export interface OperatorCondition {
  /** Empty if there is no condition. */
  readonly operator: FilterOperator | '';
  readonly value: string;
}

const NO_CONDITION: OperatorCondition = { operator: '', value: '' };

export function isPresenceOperator(operator: string): operator is 'empty' | '!empty' {
  return operator === 'empty' || operator === '!empty';
}

/** Parses a condition such as "contains:milk" or "empty". */
export function parseOperatorCondition(stored: FilterValue): OperatorCondition {
  if (typeof stored !== 'string') return NO_CONDITION;
  const end = stored.indexOf(':');
  const operator = (end === -1 ? stored : stored.slice(0, end)) as FilterOperator;
  return { operator, value: end === -1 ? '' : stored.slice(end + 1) };
}

/** Returns undefined if the condition would not filter anything. */
export function toOperatorCondition({ operator, value }: OperatorCondition): string | undefined {
  // Must come before the check of the value, since these operators are complete without one. A
  // value left over from another operator is dropped here.
  if (isPresenceOperator(operator)) return operator;
  return operator && value ? `${operator}:${value}` : undefined;
}

function useCondition(fieldId: string): [FilterValue, (value: FilterValue) => void] {
  const { filters, setFilters } = useCustomFieldFilterContext();
  // The updater form builds on the latest filters, so writes to two fields in a row don't
  // overwrite each other.
  return [filters[fieldId], (value) => setFilters((current) => ({ ...current, [fieldId]: value }))];
}

export function useOperatorFilter(fieldId: string) {
  const [stored, store] = useCondition(fieldId);
  return {
    ...parseOperatorCondition(stored),
    write: (operator: FilterOperator | '', value: string) => store(toOperatorCondition({ operator, value })),
    clear: () => store(undefined),
  };
}

export function useDateFilter(fieldId: string) {
  const [stored, store] = useCondition(fieldId);
  // Of a stored list only the first entry is read as a date.
  return {
    value: fromDateFilterValue(typeof stored === 'string' ? stored : stored?.[0]),
    write: (value: DateFilterValue | null) => store(toDateFilterValue(value)),
  };
}

export function useArrayFilter(fieldId: string) {
  const [stored, store] = useCondition(fieldId);
  return {
    value: typeof stored === 'string' ? [stored] : (stored ?? []),
    // An empty list is stored as undefined, so that deselecting the last entry removes the filter.
    write: (value: readonly string[]) => store(value.length > 0 ? value : undefined),
  };
}

const PILL_TEXTS = {
  '!eq': '_.filters.pill.not-equals',
  contains: '_.filters.pill.contains',
  '!contains': '_.filters.pill.does-not-contain',
  gt: '_.filters.pill.greater-than',
  lt: '_.filters.pill.less-than',
  empty: '_.filters.empty',
  '!empty': '_.filters.not-empty',
} as const;

export function formatOperatorPillText(
  formatMessage: I18nFormats['formatMessage'],
  { operator, value }: OperatorCondition,
): string {
  // "eq" has no text of its own, so its pill shows the bare value: "eq" with "milk" reads "milk",
  // while "contains" with "milk" goes through a message.
  const text = PILL_TEXTS[operator as keyof typeof PILL_TEXTS];
  return text ? formatMessage(text, { value }) : value;
}
