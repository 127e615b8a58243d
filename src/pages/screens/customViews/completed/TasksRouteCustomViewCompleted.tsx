/*
 * Has a report of completed cards computed and shows it as columns. An effect starts the job on
 * mount and again when the report's scope or the sync count changes, and the status then selects
 * between placeholders, an error with a retry, the columns and an empty state. The opened card is
 * local state, filled from the report's response and handed to the modal together with that
 * response.
 */
import { useAtomValue } from 'jotai';
import { useEffect, useState } from 'react';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import { getCustomViewMetadata, type TaskGrouping } from '../../../data/customViews/CustomViewMetadata';
import { useSyncCustomViewCompletedTasks } from '../../../data/customViews/useSyncCustomViewCompletedTasks';
import { useCustomViewFilter } from '../../../data/filters/useCustomViewFilter';
import { useMulticolumnLayout } from '../../../data/settings/userSettingsKeys';
import { syncRequestCountAtom } from '../../../data/store/syncRequestCountAtom';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { CustomViewRouteInner } from '../CustomViewRouteInner';
import { CustomViewColumns } from '../columns/CustomViewColumns';
import { useStoreColumnOrder } from '../columns/useStoreColumnOrder';
import { ReportEmptyState } from '../ReportEmptyState';
import { ReportErrorState } from '../ReportErrorState';
import { useTrackCustomView } from '../useTrackCustomView';
import { CompletedCardModal, type OpenedReportCard } from './CompletedCardModal';
import { CustomViewSectionSkeletons } from './CustomViewSectionSkeletons';

/** The report of completed cards, which the service computes. */
export function TasksRouteCustomViewCompleted({ customView }: { customView: CustomViewRecord }) {
  const { id } = customView;
  const { readonlyFilterState: filterState } = useCustomViewFilter(id);
  const report = useSyncCustomViewCompletedTasks({ id, filterState });
  const { status, responseData, groupedCards, startJob, stopPoll } = report;
  const { taskGrouping, boardsIds } = getCustomViewMetadata(customView) ?? {};
  const [layout] = useMulticolumnLayout();
  const [opened, setOpened] = useState<OpenedReportCard | null>(null);
  const storeOrder = useStoreColumnOrder(id);
  useTrackCustomView(customView);

  // A string is compared by value, so a new array with the same boards does not start another job.
  // The period 'week' with the boards a and b gives "week,a,b".
  const scope = [taskGrouping?.period, ...(boardsIds ?? [])].join();
  const syncRequestCount = useAtomValue(syncRequestCountAtom);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another period, other boards and a sync need a new report.
  useEffect(() => {
    startJob();
    // The cleanup runs before the next start and on unmount, so polling for the previous report
    // ends first. Both functions are dependencies and need a stable identity, or each render would
    // start a job.
    return stopPoll;
  }, [scope, syncRequestCount, startJob, stopPoll]);

  // Archived cards are in the report, but not in the store, so the URL can't name the open card.
  const openCard = useStableCallback((cardId: string, { activity = false }: { activity?: boolean } = {}) => {
    // An ID that is not in the response, or a call before there is a response, leaves the state as
    // it is.
    const card = responseData?.cards?.find((data) => data.id === cardId);
    if (card) setOpened({ card, isActivityOpen: activity });
  });

  // 'not_start' counts as loading because effects run after rendering: the first render would
  // otherwise fall through to the groups or the empty state before the job is started.
  const isLoading = status === 'fetching' || status === 'polling' || status === 'not_start';
  // Columns can be dragged only in a report by person and without an active filter, since columns
  // by date have their order from the dates.
  return (
    <CustomViewRouteInner customView={customView} mappedUserIdByCardCount={report.mappedUserIdByCardCount}>
      {isLoading ? (
        <CustomViewSectionSkeletons />
      ) : status === 'timeout' ? (
        <ReportErrorState onRetry={startJob} />
      ) : groupedCards.length > 0 ? (
        <CustomViewColumns
          groups={groupedCards}
          customViewId={id}
          layout={layout}
          subGrouping={hasSubGroups(taskGrouping) ? taskGrouping : undefined}
          selectCard={openCard}
          isDoneStruckOut={false}
          isSortable={taskGrouping?.predicate === 'person' && !filterState.meta.isFilterActive}
          onOrderChange={storeOrder}
        />
      ) : (
        <ReportEmptyState />
      )}
      <CompletedCardModal report={responseData} opened={opened} onChange={setOpened} />
    </CustomViewRouteInner>
  );
}

/** The columns of a short report by date are days already. */
function hasSubGroups(grouping: TaskGrouping | undefined): boolean {
  // A person's column has subgroups for any period. By time, a week or fortnight gives false, a
  // month or quarter true. Without a grouping the result is false.
  return grouping?.predicate === 'person' || grouping?.period === 'month' || grouping?.period === 'quarter';
}
