import { FilterButton } from './FilterButton';
import { FilterContainer } from './FilterContainer';
import { FilterDateRange } from './FilterDateRange';
import { FilterEditDateRange } from './FilterEditDateRange';
import { FilterGroupList } from './FilterGroupList';
import { FilterSimpleList } from './FilterSimpleList';
import { FilterToggle } from './FilterToggle';

/**
 * The components of a toolbar's filter menu: a container with one entry per filter. All of them are
 * controlled; the caller holds the filter values.
 */
export const Filter = {
  Container: FilterContainer,
  SimpleList: FilterSimpleList,
  DateRange: FilterDateRange,
  EditDateRange: FilterEditDateRange,
  GroupList: FilterGroupList,
  Toggle: FilterToggle,
  Button: FilterButton,
};
