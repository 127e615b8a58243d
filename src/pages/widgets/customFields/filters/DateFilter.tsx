/*
 * Renders the pill of a date field, whose condition is either a named preset or a range of days.
 * The condition is read and written through `useDateFilter`, with no draft in between: a change in
 * the range editor is written at once, and the pill's text follows from the stored value.
 */
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../../i18n/useI18n';
import { FILTER_PRESETS } from '../../../../model/config/FILTER_PRESETS';
import type { DateFilterValue } from '../../../data/filters/DateFilterValue';
import { FilterEditDateRange } from '../../filterMenu/FilterEditDateRange';
import { useDateFilter } from './customFieldConditions';
import { type FieldFilterProps, FilterPill } from './FilterPill';

const DAY_FORMAT = 'ddd, MMM D';

export function DateFilter(props: FieldFilterProps) {
  const { formatDateAs, formatMessage } = useI18n();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const { value, write } = useDateFilter(props.customField.id);

  const format = (condition: DateFilterValue) => {
    // The same message ids label the presets in the popover, so the pill repeats the wording of
    // the chosen option.
    if (condition.type === 'preset') return formatMessage(`_.filters.presets.${condition.value}`);
    // In English, a range from 5 to 9 January 2026 reads like "Mon, Jan 5 - Fri, Jan 9".
    const days = [condition.start, condition.end];
    return days.map((day) => formatDateAs(day, DAY_FORMAT)).join(' - ');
  };
  return (
    <FilterPill {...props} text={value && format(value)} isActive={value !== null}>
      {() => (
        <FilterEditDateRange
          isDueDate={false}
          presets={FILTER_PRESETS.map((id) => ({
            id,
            value: id,
            text: formatMessage(`_.filters.presets.${id}`),
          }))}
          isoWeekStartDay={isoWeekStartDay}
          value={value}
          onChange={write}
        />
      )}
    </FilterPill>
  );
}
