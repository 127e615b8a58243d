/*
 * Builds the columns of a view from completed cards, which the service collects in a background
 * job. Nothing is requested until the caller runs `startJob` from the returned object. The cards
 * of the response then become records, are keyed by section, and pass through the same grouping
 * input and arrangement as the cards of an open view. The job's status and controls are returned
 * next to the columns.
 */
import { groupBy } from 'es-toolkit';
import { useMemo } from 'react';
import { EMPTY } from '../../../base/EMPTY';
import { CardRecord } from '../../../model/records/CardRecord';
import type { RecordData } from '../rest/RecordData';
import { useServiceRequest } from '../rest/useServiceRequest';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';
import { getCustomViewMetadata } from './CustomViewMetadata';
import {
  calculateCompletedTasksCustomViewFromDate,
  groupCompletedByDate,
  groupCompletedByPeople,
} from './grouping/groupCompletedCards';
import { fetchSyncHttpCompletedTasksJob } from './reportRequests';
import { useArrangedGroups } from './useArrangedGroups';
import { useCustomViewBoards, useGroupingInput } from './useGroupingInput';
import { type ReportJob, useReportJob } from './useReportJob';
import type { CustomViewQuery, CustomViewResult } from './useSyncCustomView';

/** The completed cards with all that their panes show, because archived cards are not in the store. */
export interface CompletedTasksReport {
  readonly cards?: readonly RecordData<'card'>[];
  readonly card_checklists?: readonly RecordData<'cardChecklist'>[];
  readonly card_checklist_items?: readonly RecordData<'checklistItem'>[];
  readonly card_attachments?: readonly RecordData<'cardAttachment'>[];
  readonly custom_field_values?: readonly RecordData<'customFieldValue'>[];
}

/** Runs a view's report of completed cards, and returns its columns. */
export function useSyncCustomViewCompletedTasks({
  id,
  filterState,
}: CustomViewQuery): CustomViewResult & ReportJob<CompletedTasksReport> {
  const customView = useSyncQueryModelById('userCustomView', id);
  const boards = useCustomViewBoards(customView);
  const requestJob = useServiceRequest(fetchSyncHttpCompletedTasksJob);
  // The callback runs when the job starts, not on render. Without a view it yields null, which
  // `useReportJob` turns into the status "success" with no data.
  const job = useReportJob<CompletedTasksReport>(
    () =>
      customView &&
      requestJob({
        boardIds: boards.map((board) => board.id),
        after: calculateCompletedTasksCustomViewFromDate(customView),
      }),
  );

  const reportCards = job.responseData?.cards;
  // Gives the report the shape in which the store's cards reach `useGroupingInput`: cards a and b
  // of section s1 and c of s2 become s1 → [a, b] and s2 → [c]. The memo keeps the map the same
  // object until another report arrives, since a new map would cause all cards to be grouped
  // again.
  const cards = useMemo(() => {
    const records = (reportCards ?? []).map((card) => CardRecord.create(card));
    return new Map(Object.entries(groupBy(records, ({ sectionId }) => sectionId)));
  }, [reportCards]);
  const input = useGroupingInput(customView, cards);
  const isByPerson = getCustomViewMetadata(customView)?.taskGrouping?.predicate === 'person';
  const groups = useMemo(() => {
    // An absent report also gives an empty map of cards, so `input` alone can't tell it from a
    // report without cards.
    if (!input || !reportCards) return EMPTY;
    return isByPerson ? groupCompletedByPeople(input) : groupCompletedByDate(input);
  }, [input, reportCards, isByPerson]);
  const arranged = useArrangedGroups({
    customView,
    groups,
    filterState,
    isOrderStored: isByPerson,
    chosenIds: isByPerson ? filterState.payload.assignees : undefined,
  });
  return { customView, ...arranged, ...job };
}
