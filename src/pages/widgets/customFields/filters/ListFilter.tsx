/*
 * Renders the pills of fields that are filtered by a set of allowed values: dropdowns and ratings.
 * Both build a list of options and hand it to a common component, which keeps the chosen values as
 * an array of strings in the field's condition. Toggling an option writes a new array at once, so
 * there is nothing to apply when the popover closes.
 */
import type { ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { getDropdownOptions } from '../../../data/customFields/dropdownOptions';
import { DropdownMenuList } from '../../../kit/menus/dropdown/DropdownMenuList';
import { FilterColorDot } from '../../filterMenu/FilterColorDot';
import { FilterMultiSelectionOption } from '../../filterMenu/FilterMultiSelectionOption';
import { MAX_STARS } from '../editors/getStars';
import { Stars } from '../editors/Stars';
import { useArrayFilter } from './customFieldConditions';
import { type FieldFilterProps, FilterPill } from './FilterPill';
import './ListFilter.css';

interface ListFilterProps extends FieldFilterProps {
  /**
   * `value` is what the condition stores and must be unique, as it is also the React key. `text`
   * appears in the list and, if it is the only choice, in the pill. `color` tints the pill, and
   * `mark` precedes the option in the list.
   */
  options: readonly { value: string; text: ReactNode; color?: string | undefined; mark?: ReactNode }[];
}

/** The pill of a field whose condition is a list of values. */
function ListFilter({ options, ...pillProps }: ListFilterProps) {
  const { formatMessage } = useI18n();
  const { value: chosen, write } = useArrayFilter(pillProps.customField.id);
  // With ['a'] chosen, the pill shows the text and color of option a. With ['a', 'b'], it shows
  // the general text for several values and no color. If the only chosen value no longer has an
  // option, the pill is active but shows just the field's name.
  const single = chosen.length === 1 ? options.find(({ value }) => value === chosen[0]) : undefined;
  return (
    <FilterPill
      {...pillProps}
      text={chosen.length > 1 ? formatMessage('_.filters.multiple-values') : single?.text}
      isActive={chosen.length > 0}
      color={single?.color}
    >
      {() => (
        <div className="ListFilter">
          <DropdownMenuList takesFocus="always">
            {options.map(({ value, text, mark }) => (
              <FilterMultiSelectionOption
                key={value}
                text={text}
                startAdornment={mark}
                isSelected={chosen.includes(value)}
                onToggle={() =>
                  write(
                    chosen.includes(value) ? chosen.filter((other) => other !== value) : [...chosen, value],
                  )
                }
              />
            ))}
          </DropdownMenuList>
        </div>
      )}
    </FilterPill>
  );
}

/**
 * The condition stores option ids, so renaming or recoloring an option keeps the filter and
 * changes only how the pill looks.
 */
export function DropdownFilter(props: FieldFilterProps) {
  const options = getDropdownOptions(props.customField).map(({ id, name, color }) => ({
    value: id,
    text: name,
    color,
    mark: <FilterColorDot color={color || null} />,
  }));
  return <ListFilter {...props} options={options} />;
}

/**
 * One more entry than there are stars, because 0 is a choice too: with a maximum of 5, the values
 * run from '0' to '5'. They are strings because the condition is compared with option values as
 * strings. The hidden number gives screen readers a text for the stars.
 */
const RATINGS = Array.from({ length: MAX_STARS + 1 }, (_, rating) => ({
  value: String(rating),
  text: (
    <>
      <Stars count={rating} />
      <span className="u-visually-hidden">{rating}</span>
    </>
  ),
}));

export function RatingFilter(props: FieldFilterProps) {
  return <ListFilter {...props} options={RATINGS} />;
}
