import { useEffect, useMemo } from 'react';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import { getCustomViewMetadata } from '../../../data/customViews/CustomViewMetadata';
import { getTimesheetMembers } from '../../../data/customViews/grouping/groupTrackedTime';
import {
  useSyncCustomViewTimeTracker,
  useSyncCustomViewTimeTrackerJob,
} from '../../../data/customViews/useSyncCustomViewTimeTracker';
import { useCustomViewFilter } from '../../../data/filters/useCustomViewFilter';
import { useTrackedTimeVersion } from '../../../data/timeTracking/useTrackedTimeVersion';
import { CustomViewCardModal } from '../CustomViewCardModal';
import { CustomViewRouteInner } from '../CustomViewRouteInner';
import { ReportEmptyState } from '../ReportEmptyState';
import { ReportErrorState } from '../ReportErrorState';
import { useTrackCustomView } from '../useTrackCustomView';
import { TasksRouteCustomViewTimeTracker } from './TasksRouteCustomViewTimeTracker';

/** The report of tracked time, which the service computes. */
export function TimeTrackerInner({ customView }: { customView: CustomViewRecord }) {
  const { id } = customView;
  const { status, responseData, startJob, stopPoll } = useSyncCustomViewTimeTrackerJob(customView);
  const { readonlyFilterState: filterState } = useCustomViewFilter(id);
  const { groupedCards } = useSyncCustomViewTimeTracker({
    id,
    filterState,
    data: responseData,
  });
  useTrackCustomView(customView);

  const { boardsIds, timeTracker } = getCustomViewMetadata(customView) ?? {};
  const scope = [timeTracker?.period, timeTracker?.after, timeTracker?.before, ...(boardsIds ?? [])].join();
  const trackedTimeVersion = useTrackedTimeVersion();
  // biome-ignore lint/correctness/useExhaustiveDependencies: another period, other boards or new time need a new report.
  useEffect(() => {
    startJob();
    return stopPoll;
  }, [scope, trackedTimeVersion, startJob, stopPoll]);

  const members = useMemo(() => getTimesheetMembers(responseData ?? { userInfo: {} }), [responseData]);
  const isLoading = status === 'not_start' || status === 'fetching' || status === 'polling';
  return (
    <CustomViewRouteInner
      customView={customView}
      members={useMemo(() => new Map(members.map((member) => [member.publicUserId, member])), [members])}
    >
      {status === 'timeout' ? (
        <ReportErrorState onRetry={startJob} />
      ) : isLoading || groupedCards.some(({ cards }) => cards.length > 0) ? (
        <TasksRouteCustomViewTimeTracker
          groups={groupedCards}
          members={members}
          isByPerson={timeTracker?.predicate === 'PEOPLE'}
          isLoading={isLoading}
        />
      ) : (
        <ReportEmptyState />
      )}
      <CustomViewCardModal />
    </CustomViewRouteInner>
  );
}
