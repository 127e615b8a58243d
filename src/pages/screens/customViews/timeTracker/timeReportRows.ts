import { sumBy } from 'es-toolkit';
import { CustomViewType } from '../../../../model/enums/CustomViewType';
import type {
  CustomViewCardEntry,
  CustomViewGroup,
  CustomViewMember,
} from '../../../data/customViews/CustomViewGroup';
import { getTrackedSeconds } from '../../../data/timeTracking/getTrackedSeconds';
import type { TimeTracker } from '../../../data/timeTracking/timeTrackerRequests';

interface RowBase {
  /** Unique in the table. */
  readonly key: string;
  readonly seconds: number;
}

/** A row of the time report. Rows that can be unfolded are identified by their key. */
export type TimeReportRow = RowBase &
  (
    | { readonly type: 'person'; readonly member: CustomViewMember | null; readonly isExpanded: boolean }
    | { readonly type: 'board'; readonly board: CustomViewCardEntry['board'] }
    /** A card in the group of a person. */
    | {
        readonly type: 'card';
        readonly entry: CustomViewCardEntry;
        readonly member: CustomViewMember | null;
      }
    /** A card in the group of a board, with the people who worked on it. */
    | {
        readonly type: 'task';
        readonly entry: CustomViewCardEntry;
        readonly members: readonly CustomViewMember[];
        readonly isExpanded: boolean;
      }
    | { readonly type: 'member'; readonly entry: CustomViewCardEntry; readonly member: CustomViewMember }
  );

const getSeconds = (trackers: readonly TimeTracker[] = []) => getTrackedSeconds(trackers);

const getTotal = (cards: readonly CustomViewCardEntry[]) =>
  sumBy(cards, ({ timesheet }) => getSeconds(timesheet));

/**
 * Lists the rows to show. `toggled` has the keys of the rows that the user has folded or unfolded: people start
 * unfolded, and cards folded.
 */
export function createTimeReportRows(
  groups: readonly CustomViewGroup[],
  members: readonly CustomViewMember[],
  toggled: ReadonlySet<string>,
): TimeReportRow[] {
  return groups.flatMap(({ id, heading, cards }): TimeReportRow[] => {
    const head = { key: id, seconds: getTotal(cards) };
    if (heading.type === CustomViewType.PEOPLE) {
      const isExpanded = !toggled.has(id);
      const rows = cards.map((entry) => ({
        type: 'card' as const,
        key: `${id}/${entry.id}`,
        seconds: getSeconds(entry.timesheet),
        entry,
        member: heading.member,
      }));
      return [{ ...head, type: 'person', member: heading.member, isExpanded }, ...(isExpanded ? rows : [])];
    }
    if (heading.type !== 'BOARDS') return [];
    const rows = cards.flatMap((entry) => createTaskRows(entry, members, toggled));
    return [{ ...head, type: 'board', board: heading.board }, ...rows];
  });
}

function createTaskRows(
  entry: CustomViewCardEntry,
  members: readonly CustomViewMember[],
  toggled: ReadonlySet<string>,
): TimeReportRow[] {
  const { id, timesheet = [] } = entry;
  const getOwn = ({ publicUserId }: CustomViewMember) =>
    timesheet.filter((tracker) => tracker.publicUserId === publicUserId);
  const involved = members.filter((member) => getOwn(member).length > 0);
  const isExpanded = toggled.has(id);
  const details = involved.map((member) => ({
    type: 'member' as const,
    key: `${id}/${member.publicUserId}`,
    seconds: getSeconds(getOwn(member)),
    entry,
    member,
  }));
  return [
    { type: 'task', key: id, seconds: getSeconds(timesheet), entry, members: involved, isExpanded },
    ...(isExpanded ? details : []),
  ];
}
