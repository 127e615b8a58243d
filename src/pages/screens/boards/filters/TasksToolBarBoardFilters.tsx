/*
 * Shows the filter menu for the cards of one board. The outer component takes the filter's values
 * and setter from the board's filter state and wraps the setter, so that a change is tracked
 * before it is applied. The inner component looks up the board's tags, sections, members, custom
 * fields and space, and turns them into the entries of the menu. Both work from the board's id
 * alone.
 */
import { useAtomValue } from 'jotai';
import { Columns3, Hash } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { customFieldSelectors } from '../../../data/customFields/customFieldSelectors';
import { FILTER_UNTAGGED_SEARCH_PARAM_NAME } from '../../../data/filters/FilterState';
import { useBoardFilter } from '../../../data/filters/useBoardFilter';
import { useSyncBoardSortedMembers } from '../../../data/members/useSyncBoardSortedMembers';
import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import { tagSelectors } from '../../../data/tags/tagSelectors';
import { hasCardCheckboxes } from '../../../data/workspaces/hasCardCheckboxes';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import {
  AssigneeFilterEntry,
  bindListFilter,
  type CardFilterProps,
  ChatFilterEntry,
  createOption,
  createTagOption,
  DoneFilterEntry,
  DueDateFilterEntry,
} from '../../../widgets/cardFilters/cardFilterEntries';
import { CustomFieldsFilterEntry } from '../../../widgets/customFields/filters/CustomFieldsFilterEntry';
import { FilterContainer } from '../../../widgets/filterMenu/FilterContainer';
import { FilterSimpleList } from '../../../widgets/filterMenu/FilterSimpleList';
import type { FilterTriggerProps } from '../../../widgets/filterMenu/FilterTrigger';

interface TasksToolBarBoardFiltersProps {
  board: Pick<BoardRecord, 'id'>;
  theme: FilterTriggerProps['theme'];
}

export function TasksToolBarBoardFilters({ board: { id }, theme }: TasksToolBarBoardFiltersProps) {
  const analytics = useAnalytics();
  const { activeFiltersCount, values, onChange } = useBoardFilter(id);
  // The id as key makes React build the menu anew for another board, so no local state of the menu
  // carries over from the previous one.
  return (
    <FilterContainer
      key={id}
      theme={theme}
      activeFiltersCount={activeFiltersCount}
      analytics={{ onOpen: () => analytics?.track('board_filter_tapped', { extra_str1: id }) }}
    >
      <Entries
        boardId={id}
        values={values}
        onChange={(change) => {
          // The change is sent as JSON because it is an object and the extra field takes a string.
          // Tracking is skipped while analytics is unavailable, but the filter still changes.
          analytics?.track('board_filter_applied', { extra_str1: id, extra_str2: JSON.stringify(change) });
          onChange(change);
        }}
      />
    </FilterContainer>
  );
}

/**
 * The rest props in filter are the values and onChange. They are spread into the card filter
 * entries or bound to one list by name, whereas the custom fields entry gets just its fields.
 */
function Entries({ boardId, ...filter }: CardFilterProps & { boardId: string }) {
  const { formatMessage } = useI18n();
  // The space decides whether cards have checkboxes, and without those the entry for done cards is
  // left out.
  const space = useAtomValue(spaceSelectors.byBoardId(boardId));
  const tags = useAtomValue(tagSelectors.byBoardId(boardId));
  const { list: fields } = useAtomValue(customFieldSelectors.byBoardId(boardId));
  const sections = useSyncSectionsByBoard(boardId);
  const { sortedBoardMembers } = useSyncBoardSortedMembers(boardId);
  // This stands first among the tags as if it were one of them. Its id is a reserved name instead
  // of a tag's id, so the filter can tell cards without tags from cards with a certain tag.
  const untagged = { id: FILTER_UNTAGGED_SEARCH_PARAM_NAME, name: formatMessage('_.untagged'), color: null };
  return (
    <>
      <DueDateFilterEntry {...filter} />
      <AssigneeFilterEntry {...filter} members={sortedBoardMembers} />
      {hasCardCheckboxes(space) && <DoneFilterEntry {...filter} />}
      <FilterSimpleList
        {...bindListFilter('tags', filter)}
        text={formatMessage('_.tags.title')}
        startAdornment={<Hash aria-hidden />}
        options={[untagged, ...tags].map(createTagOption)}
      />
      <FilterSimpleList
        {...bindListFilter('sections', filter)}
        text={formatMessage('_.sections')}
        startAdornment={<Columns3 aria-hidden />}
        disabled={sections.length === 0}
        options={sections.map(({ id, name }) => createOption(id, name))}
      />
      <ChatFilterEntry {...filter} />
      <CustomFieldsFilterEntry fields={fields} />
    </>
  );
}
