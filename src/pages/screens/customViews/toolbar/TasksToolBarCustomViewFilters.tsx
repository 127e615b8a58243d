/*
 * Builds the filter menu of a custom view and offers only the entries that suit its type. The
 * outer component connects the container to the view's stored filter and to analytics, and passes
 * the current values and a change handler down. The inner one looks up the view, its space,
 * boards, sections and fields by id, then picks the entries.
 */
import { useAtomValue } from 'jotai';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomViewType } from '../../../../model/enums/CustomViewType';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { customFieldSelectors } from '../../../data/customFields/customFieldSelectors';
import type { CustomViewMember } from '../../../data/customViews/CustomViewGroup';
import { getCustomViewMetadata } from '../../../data/customViews/CustomViewMetadata';
import { useCustomViewBoards } from '../../../data/customViews/useGroupingInput';
import { useSyncCustomViewSections } from '../../../data/customViews/useSyncCustomViewSections';
import { useCustomViewFilter } from '../../../data/filters/useCustomViewFilter';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { hasCardCheckboxes } from '../../../data/workspaces/hasCardCheckboxes';
import { BoardGroupFilterEntries } from '../../../widgets/cardFilters/BoardGroupFilterEntries';
import {
  AssigneeFilterEntry,
  type CardFilterProps,
  ChatFilterEntry,
  DoneFilterEntry,
  DueDateFilterEntry,
} from '../../../widgets/cardFilters/cardFilterEntries';
import { CustomFieldsFilterEntry } from '../../../widgets/customFields/filters/CustomFieldsFilterEntry';
import { FilterContainer } from '../../../widgets/filterMenu/FilterContainer';
import type { FilterTriggerProps } from '../../../widgets/filterMenu/FilterTrigger';

interface EntriesProps {
  customViewId: string;
  /** In display order. */
  members: readonly CustomViewMember[];
  /**
   * Affects the assignee entry only.
   */
  showUnassigned: boolean;
}

/** The filter menu of a custom view. The filters are stored in the view. */
export function TasksToolBarCustomViewFilters({
  theme,
  ...entriesProps
}: EntriesProps & Pick<FilterTriggerProps, 'theme'>) {
  const { customViewId: id } = entriesProps;
  const analytics = useAnalytics();
  const { activeFiltersCount, values, onChange } = useCustomViewFilter(id);
  // The key remounts the container when another view is shown, so local state such as an open menu
  // does not carry over.
  return (
    <FilterContainer
      key={id}
      theme={theme}
      activeFiltersCount={activeFiltersCount}
      analytics={{ onOpen: () => analytics?.track('custom_view_filter_tapped', { extra_str1: id }) }}
    >
      <Entries
        {...entriesProps}
        values={values}
        onChange={(change) => {
          // Tracks just the change, serialized as JSON, not the whole filter that results from it.
          analytics?.track('custom_view_filter_applied', {
            extra_str1: id,
            extra_str2: JSON.stringify(change),
          });
          onChange(change);
        }}
      />
    </FilterContainer>
  );
}

/**
 * The rest object `filter` holds `values` and `onChange`, which most entries need. The entry for
 * custom fields gets neither.
 */
function Entries({ customViewId, members, showUnassigned, ...filter }: EntriesProps & CardFilterProps) {
  const { formatMessage } = useI18n();
  const view = useSyncQueryModelById('userCustomView', customViewId);
  // The view may not be there yet, and the lookup takes null for no id.
  const space = useSyncQueryModelById('space', view?.spaceId ?? null);
  const boards = useCustomViewBoards(view);
  const { list: fields } = useAtomValue(customFieldSelectors.byCustomViewId(customViewId));
  const sections = useSyncCustomViewSections(customViewId);
  const type = getCustomViewMetadata(view)?.type;
  // The cards of a report are done, and were due at some time in the past.
  const isReport = type === CustomViewType.COMPLETED_TASKS || type === CustomViewType.TIME_TRACKING;
  // Completed tasks get assignees, board groups and custom fields. A time report adds the done
  // filter if the space has card checkboxes, and views that are not reports also get due date and
  // chat.
  return (
    <>
      {!isReport && <DueDateFilterEntry {...filter} />}
      <AssigneeFilterEntry
        {...filter}
        members={members}
        showUnassigned={showUnassigned}
        text={formatMessage('TasksToolBar.completedCards.predicate.people')}
      />
      {type !== CustomViewType.COMPLETED_TASKS && hasCardCheckboxes(space) && <DoneFilterEntry {...filter} />}
      <BoardGroupFilterEntries {...filter} boards={boards} sections={sections} />
      {!isReport && <ChatFilterEntry {...filter} />}
      <CustomFieldsFilterEntry fields={fields} boards={boards} />
    </>
  );
}
