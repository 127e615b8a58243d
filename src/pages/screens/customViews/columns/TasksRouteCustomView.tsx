/*
 * Shows a custom view as columns of cards, or an empty state if there are no groups. The view's
 * filter state goes into the query that yields the groups, and an active filter also turns off the
 * dragging of columns. A new column order goes from the columns to the function that stores it for
 * this view.
 */
import { CustomViewType } from '../../../../model/enums/CustomViewType';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import { getCustomViewMetadata } from '../../../data/customViews/CustomViewMetadata';
import { useSyncCustomView } from '../../../data/customViews/useSyncCustomView';
import { useCustomViewFilter } from '../../../data/filters/useCustomViewFilter';
import { useMulticolumnLayout } from '../../../data/settings/userSettingsKeys';
import { useAnnounceResults } from '../../../kit/hooks/useDelayedAnnouncement';
import { CustomViewCardModal } from '../CustomViewCardModal';
import { CustomViewRouteInner } from '../CustomViewRouteInner';
import { ReportEmptyState } from '../ReportEmptyState';
import { useSelectCustomViewCard } from '../useSelectCustomViewCard';
import { useTrackCustomView } from '../useTrackCustomView';
import { CustomViewColumns } from './CustomViewColumns';
import { useStoreColumnOrder } from './useStoreColumnOrder';

/** The columns of a view by due date are in the order of their dates. */
const SORTABLE_VIEWS: readonly unknown[] = [CustomViewType.PEOPLE, CustomViewType.BOARDS_AND_SECTIONS];

/** A view by person, due date or section, which is computed from the store. */
export function TasksRouteCustomView({ customView }: { customView: CustomViewRecord }) {
  const { id } = customView;
  const { readonlyFilterState: filterState } = useCustomViewFilter(id);
  const { groupedCards, mappedUserIdByCardCount } = useSyncCustomView({ id, filterState });
  // A card with several assignees is in the column of each.
  const countCards = () =>
    new Set(groupedCards.flatMap(({ cards }) => cards.map(({ card }) => card.id))).size;
  // The counting function is passed uncalled, and null takes its place without an active filter.
  // Its set counts each card once: columns with the cards a, b and b, c give 3, not 4.
  useAnnounceResults(filterState.meta.isFilterActive ? countCards : null, filterState);
  const [layout] = useMulticolumnLayout();
  const selectCard = useSelectCustomViewCard();
  const storeOrder = useStoreColumnOrder(id);
  useTrackCustomView(customView);
  // A view without metadata has the type undefined, which is not in SORTABLE_VIEWS, so its columns
  // stay fixed. The card modal is beside the columns rather than in them, so it is still rendered
  // when a filter leaves no groups.
  return (
    <CustomViewRouteInner customView={customView} mappedUserIdByCardCount={mappedUserIdByCardCount}>
      {groupedCards.length > 0 ? (
        <CustomViewColumns
          groups={groupedCards}
          customViewId={id}
          layout={layout}
          selectCard={selectCard}
          isSortable={
            !filterState.meta.isFilterActive &&
            SORTABLE_VIEWS.includes(getCustomViewMetadata(customView)?.type)
          }
          onOrderChange={storeOrder}
        />
      ) : (
        <ReportEmptyState />
      )}
      <CustomViewCardModal />
    </CustomViewRouteInner>
  );
}
