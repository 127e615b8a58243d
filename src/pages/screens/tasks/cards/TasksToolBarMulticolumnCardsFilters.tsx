/*
 * Connects the filter menu to the useMulticolumnCardsFilter hook, which MyCardsView reads too, so
 * a choice reaches the columns through that hook and not through props. The entries are built from
 * the active boards in the user's spaces. They form a component of their own, whose queries run
 * only while the container renders its children.
 */
import { Positioning2 } from '../../../../model/positions/Positioning2';
import { filterActiveBoards } from '../../../data/boards/activeBoards';
import { useMulticolumnCardsFilter } from '../../../data/filters/useMulticolumnCardsFilter';
import { useSyncQueryAll } from '../../../data/store/useSyncQueryAll';
import { hasCardCheckboxes } from '../../../data/workspaces/hasCardCheckboxes';
import { useSyncSpaces } from '../../../data/workspaces/useSyncSpaces';
import { BoardGroupFilterEntries } from '../../../widgets/cardFilters/BoardGroupFilterEntries';
import { type CardFilterProps, DoneFilterEntry } from '../../../widgets/cardFilters/cardFilterEntries';
import { FilterContainer } from '../../../widgets/filterMenu/FilterContainer';
import type { FilterTriggerProps } from '../../../widgets/filterMenu/FilterTrigger';

/** The filter menu of the views of the user's cards. It offers the tags and sections of all their boards. */
export function TasksToolBarMulticolumnCardsFilters({ theme }: Pick<FilterTriggerProps, 'theme'>) {
  const { activeFiltersCount, values, onChange } = useMulticolumnCardsFilter();
  return (
    <FilterContainer activeFiltersCount={activeFiltersCount} theme={theme}>
      <Entries values={values} onChange={onChange} />
    </FilterContainer>
  );
}

function Entries(filter: CardFilterProps) {
  const spaces = useSyncSpaces();
  // The boards are copied into a new array because the sort below reorders it in place.
  const boards = [...filterActiveBoards(spaces, useSyncQueryAll('board')).values()];
  // One space with card checkboxes is enough for the completion filter to be offered; with no
  // spaces it is left out.
  return (
    <>
      {[...spaces.values()].some(hasCardCheckboxes) && <DoneFilterEntry {...filter} />}
      <BoardGroupFilterEntries {...filter} boards={boards.sort(Positioning2.comparePositionProperty)} />
    </>
  );
}
