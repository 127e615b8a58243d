import { FilterButton } from './FilterButton';
import { FilterContainer } from './FilterContainer';
import { FilterDateRange } from './FilterDateRange';
import { FilterEditDateRange } from './FilterEditDateRange';
import { FilterGroupList } from './FilterGroupList';
import { FilterSimpleList } from './FilterSimpleList';
import { FilterToggle } from './FilterToggle';

/** What a toolbar makes its filter menu of: a container with an entry for each filter. None of them holds a value. */
export const Filter = {
  Container: FilterContainer,
  SimpleList: FilterSimpleList,
  DateRange: FilterDateRange,
  EditDateRange: FilterEditDateRange,
  GroupList: FilterGroupList,
  Toggle: FilterToggle,
  Button: FilterButton,
};
