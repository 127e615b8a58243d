/*
 * Requests a timesheet for a view's boards and, in a separate hook, turns a timesheet into groups
 * of cards. The two hooks share no state, so the caller has to hand the result of the first to the
 * second as `data`. The second applies the filter in two steps: the chosen people narrow the
 * timesheet before grouping, and the other criteria narrow the cards afterwards.
 */
import { useAtomValue } from 'jotai';
import { useMemo } from 'react';
import { EMPTY } from '../../../base/EMPTY';
import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';
import { cardSelectors } from '../cards/cardSelectors';
import { useServiceRequest } from '../rest/useServiceRequest';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';
import type { Timesheet } from '../timeTracking/timeTrackerRequests';
import { countCardsByMember } from './arrangeGroups';
import { getCustomViewMetadata } from './CustomViewMetadata';
import {
  calculateTimeTrackerCustomViewFromDate,
  groupTimeTrackingByPerson,
  groupTimeTrackingByTask,
} from './grouping/groupTrackedTime';
import { fetchSyncHttpCardTimeTrackerJob } from './reportRequests';
import { useEntryFilter } from './useEntryFilter';
import { useCustomViewBoards, useGroupingInput } from './useGroupingInput';
import { type ReportJob, useReportJob } from './useReportJob';
import type { CustomViewQuery, CustomViewResult } from './useSyncCustomView';

/** Runs a view's report of tracked time. */
export function useSyncCustomViewTimeTrackerJob(customView: CustomViewRecord): ReportJob<Timesheet> {
  const boards = useCustomViewBoards(customView);
  const requestJob = useServiceRequest(fetchSyncHttpCardTimeTrackerJob);
  return useReportJob<Timesheet>(() => {
    // Null ends the run at once with the status "success" and no data, so no job is started for a
    // view without boards.
    if (boards.length === 0) return null;
    // The period is worked out when the job starts, so a later restart moves it along with the
    // clock.
    const [after, before] = calculateTimeTrackerCustomViewFromDate(customView, Date.now());
    return requestJob({ boardIds: boards.map(({ id }) => id), after, before });
  });
}

interface TimeTrackerQuery extends CustomViewQuery {
  /**
   * Null gives no groups.
   */
  data: Timesheet | null;
}

/**
 * Groups the tracked time by person or by board. Only the cards in the store are listed. A filter can leave groups
 * without cards.
 */
export function useSyncCustomViewTimeTracker({ id, filterState, data }: TimeTrackerQuery): CustomViewResult {
  const customView = useSyncQueryModelById('userCustomView', id);
  const isByPerson = getCustomViewMetadata(customView)?.timeTracker?.predicate === 'PEOPLE';
  const input = useGroupingInput(customView, useAtomValue(cardSelectors.bySection).allMap);
  // The chosen people are those who tracked the time, whoever the card is assigned to.
  const cardFilterState = useMemo(
    () => ({ ...filterState, payload: { ...filterState.payload, assignees: new Set<string>() } }),
    [filterState],
  );
  const filter = useEntryFilter(id, cardFilterState);
  const groupedCards = useMemo(() => {
    if (!input || !data) return EMPTY;
    const { assignees } = filterState.payload;
    // No chosen people means everyone. With trackers of p1 and p2, choosing p2 leaves only the
    // trackers of p2.
    const isChosen = ({ publicUserId }: Timesheet['trackers'][number]) =>
      assignees.size === 0 || assignees.has(publicUserId);
    // A copy is narrowed, because `data` belongs to the caller and is needed in full when the
    // choice changes.
    const chosen = { ...data, trackers: data.trackers.filter(isChosen) };
    const groups = isByPerson
      ? groupTimeTrackingByPerson(input, chosen)
      : groupTimeTrackingByTask(input, chosen);
    if (!filter) return groups;
    // Only the list of cards shrinks; the other fields of a group stay as the grouping returned
    // them.
    return groups.map((group) => ({ ...group, cards: group.cards.filter(filter) }));
  }, [input, data, isByPerson, filterState, filter]);
  // The counts come from the filtered groups, so they agree with the cards that are listed.
  return {
    customView,
    groupedCards,
    mappedUserIdByCardCount: useMemo(() => countCardsByMember(groupedCards), [groupedCards]),
  };
}
