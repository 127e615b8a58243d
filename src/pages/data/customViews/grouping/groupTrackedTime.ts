import { endOfDay, endOfMonth, startOfDay, startOfMonth, subMonths } from 'date-fns';
import { groupBy, sortBy } from 'es-toolkit';
import { CustomViewType } from '../../../../model/enums/CustomViewType';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import type { Timesheet, TimeTracker } from '../../timeTracking/timeTrackerRequests';
import type { CustomViewCardEntry, CustomViewGroup, CustomViewMember } from '../CustomViewGroup';
import { getCustomViewMetadata } from '../CustomViewMetadata';
import { createDueDateSortKey } from '../customViews';
import { type GroupingInput, listCardEntries, sortByKey } from './GroupingInput';

/** Returns the period of a time report in epoch milliseconds. A custom period includes its last day. */
export function calculateTimeTrackerCustomViewFromDate(
  customView: CustomViewRecord,
  now: number,
): readonly [after: number, before: number] {
  const { period, after, before } = getCustomViewMetadata(customView)?.timeTracker ?? {};
  const toPeriod = (start: Date | number, end: Date | number) => [Number(start), Number(end)] as const;
  if (period === 'last-month') return toPeriod(startOfMonth(subMonths(now, 1)), startOfMonth(now));
  if (period === 'six-months') return toPeriod(subMonths(now, 6), now);
  if (period === 'custom' && after && before) {
    return toPeriod(startOfDay(new Date(after)), endOfDay(new Date(before)));
  }
  return toPeriod(startOfMonth(now), endOfMonth(now));
}

type Trackers = readonly TimeTracker[];
type TimeInput = Pick<GroupingInput, 'boards' | 'sections' | 'cards'>;

/** Returns the members of a time report, who may have left the boards since. Sorted by name. */
export function getTimesheetMembers({ userInfo }: Pick<Timesheet, 'userInfo'>): CustomViewMember[] {
  const members = Object.values(userInfo).map((info) => ({ ...info, permissionLevel: null }));
  return sortBy(members, [({ name }) => Number(!name), ({ name }) => name?.toLowerCase() ?? '']);
}

function addTimesheets(entries: readonly CustomViewCardEntry[], trackers: Trackers): CustomViewCardEntry[] {
  const byCard = groupBy(trackers, ({ cardId }) => cardId);
  return entries.flatMap((entry) => {
    const timesheet = byCard[entry.id];
    return timesheet ? { ...entry, timesheet } : [];
  });
}

/** Returns one column for each person who tracked time. Each entry has only that person's time. */
export function groupTimeTrackingByPerson(
  input: TimeInput,
  { trackers, userInfo }: Timesheet,
): CustomViewGroup[] {
  const entries = sortByKey(listCardEntries(input), createDueDateSortKey());
  const byPerson = groupBy(trackers, ({ publicUserId }) => publicUserId);
  return getTimesheetMembers({ userInfo }).flatMap((member) => {
    const id = member.publicUserId;
    const cards = addTimesheets(entries, byPerson[id] ?? []);
    return cards.length > 0 ? { id, heading: { type: CustomViewType.PEOPLE, member }, cards } : [];
  });
}

/** Returns one column for each board on which time was tracked. */
export function groupTimeTrackingByTask(input: TimeInput, { trackers }: Timesheet): CustomViewGroup[] {
  return input.boards.flatMap((board) => {
    const cards = addTimesheets(listCardEntries({ ...input, boards: [board] }), trackers);
    return cards.length > 0 ? { id: board.id, heading: { type: 'BOARDS', board }, cards } : [];
  });
}
