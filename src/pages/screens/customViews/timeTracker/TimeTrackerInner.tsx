/*
 * Keeps a report of tracked time current and chooses between the table, an error with a retry, and
 * an empty state. An effect starts the job and stops its polling on cleanup; the response is then
 * grouped under the view's filter and also supplies the members. The component remembers the scope
 * of the last successful report, so that a refresh of the same scope leaves the table in place
 * while a new scope shows it as loading.
 */
import { useEffect, useMemo, useState } from 'react';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import { getCustomViewMetadata } from '../../../data/customViews/CustomViewMetadata';
import { getTimesheetMembers } from '../../../data/customViews/grouping/groupTrackedTime';
import {
  useSyncCustomViewTimeTracker,
  useSyncCustomViewTimeTrackerJob,
} from '../../../data/customViews/useSyncCustomViewTimeTracker';
import { useCustomViewFilter } from '../../../data/filters/useCustomViewFilter';
import { useTrackedTimeVersion } from '../../../data/timeTracking/useTrackedTimeVersion';
import { MINUTE_MS, useNow2 } from '../../../kit/hooks/useNow2';
import { CustomViewCardModal } from '../CustomViewCardModal';
import { CustomViewRouteInner } from '../CustomViewRouteInner';
import { ReportEmptyState } from '../ReportEmptyState';
import { ReportErrorState } from '../ReportErrorState';
import { useTrackCustomView } from '../useTrackCustomView';
import { TasksRouteCustomViewTimeTracker } from './TasksRouteCustomViewTimeTracker';

/**
 * The clock is divided by this and rounded down: 5 minutes give 2, 6 minutes give 3, and that step
 * reruns the effect below.
 */
const REFRESH_MS = 2 * MINUTE_MS;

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
  // Joined into a string so that the effect compares contents, not array identity. A period
  // `month-to-date` without dates and with boards `a` and `b` gives `month-to-date,,,a,b`.
  const scope = [timeTracker?.period, timeTracker?.after, timeTracker?.before, ...(boardsIds ?? [])].join();
  const trackedTimeVersion = useTrackedTimeVersion();
  // Colleagues' hours arrive only with a new report.
  const interval = Math.floor(useNow2() / REFRESH_MS);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another period, other boards or new time need a new report.
  useEffect(() => {
    startJob();
    // React runs this before the next start and on unmount, so the old poll ends before another
    // job begins.
    return stopPoll;
  }, [scope, trackedTimeVersion, interval, startJob, stopPoll]);
  const [shownScope, setShownScope] = useState<string | null>(null);
  // Setting state during render makes React render again at once; the comparison with `scope`
  // keeps this from looping.
  if (status === 'success' && shownScope !== scope) setShownScope(scope);

  const members = useMemo(() => getTimesheetMembers(responseData ?? { userInfo: {} }), [responseData]);
  // While a report of the same hours is computed again, or if that fails, the last one stays.
  const isNew = shownScope !== scope;
  // A timeout ends the loading state too, which lets the error state take over for a new scope.
  const isLoading = isNew && status !== 'success' && status !== 'timeout';
  return (
    <CustomViewRouteInner
      customView={customView}
      members={useMemo(() => new Map(members.map((member) => [member.publicUserId, member])), [members])}
    >
      {isNew && status === 'timeout' ? (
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
