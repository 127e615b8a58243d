import { type FilterPreset, isFilterPreset } from '../../../model/config/FILTER_PRESETS';

/** The date-fns pattern for days in stored filters. */
export const storageFormat = 'yyyy-MM-dd';

/** A filter on the due date. With `onlyDue`, a card's start date is ignored. */
export type DateFilterValue =
  | { readonly type: 'preset'; readonly value: FilterPreset; readonly onlyDue?: boolean }
  | {
      readonly type: 'range';
      readonly start: string;
      readonly end: string;
      readonly onlyDue?: boolean;
    };

/** Parses values such as "today__y" or "2026-05-01_2026-05-03__n". The suffix encodes `onlyDue`. */
export function fromDateFilterValue(text: string | null | undefined = ''): DateFilterValue | null {
  const [days = '', flag] = (text ?? '').split('__');
  const onlyDue = flag === 'y';
  if (isFilterPreset(days)) return { type: 'preset', value: days, onlyDue };
  const [start, end] = days.split('_');
  return start === undefined || end === undefined ? null : { type: 'range', start, end, onlyDue };
}

export function toDateFilterValue(value: DateFilterValue | null | undefined): string | undefined {
  if (!value) return undefined;
  const days = value.type === 'preset' ? value.value : `${value.start}_${value.end}`;
  return `${days}__${value.onlyDue ? 'y' : 'n'}`;
}

export function isDateFilterValue(value: unknown): value is DateFilterValue {
  const type = (value as Partial<DateFilterValue> | null | undefined)?.type;
  return type === 'preset' || type === 'range';
}
