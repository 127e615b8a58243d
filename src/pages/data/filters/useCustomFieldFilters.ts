/*
 * Extracts the filters on custom fields from the object that also holds the standard filters,
 * where each is stored under its field's ID. The field's type decides how a value is converted:
 * dates are parsed on reading and turned back on writing, and other values pass through. `decode`
 * and `encode` must therefore stay in step.
 */
import { useMemo } from 'react';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import type { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { fromDateFilterValue, isDateFilterValue, toDateFilterValue } from './DateFilterValue';
import type { CardFilters, CustomFieldFilterValue, FilterValue, SetFilters } from './FilterState';

interface Options {
  customFields: readonly CustomFieldRecord[];
  filters: CardFilters;
  setFilters: SetFilters<CardFilters>;
}

type SetFieldFilter = (field: CustomFieldRecord, value: CustomFieldFilterValue) => void;

/** Returns the active custom field filters by field ID, and a setter. */
export function useCustomFieldFilters({
  customFields,
  filters,
  setFilters,
}: Options): [values: ReadonlyMap<string, CustomFieldFilterValue>, setValue: SetFieldFilter] {
  // The text serves as the memo key, so the map keeps its identity when `customFields` or
  // `filters` are new objects with the same content.
  const text = JSON.stringify(
    customFields.flatMap(({ id, type }) => (filters[id] == null ? [] : [[id, type, filters[id]]])),
  );
  const values = useMemo(() => {
    const stored: [string, CustomFieldType, FilterValue][] = JSON.parse(text);
    return new Map(stored.map(([id, type, value]) => [id, decode(type, value)]));
  }, [text]);
  const setValue = useStableCallback<Parameters<SetFieldFilter>, void>(({ id, type }, value) =>
    setFilters((current) => ({ ...current, [id]: encode(type, value) })),
  );
  return [values, setValue];
}

/**
 * A date that is stored as a list is read from its first entry.
 */
function decode(type: CustomFieldType, value: FilterValue): CustomFieldFilterValue {
  if (type !== CustomFieldType.Date) return value;
  return fromDateFilterValue(typeof value === 'string' ? value : value?.[0]);
}

/**
 * Null becomes undefined, which `useCustomFieldFilters` skips on reading. A date value for a field
 * of another type is dropped the same way.
 */
function encode(type: CustomFieldType, value: CustomFieldFilterValue): FilterValue {
  if (!isDateFilterValue(value)) return value ?? undefined;
  return type === CustomFieldType.Date ? toDateFilterValue(value) : undefined;
}
