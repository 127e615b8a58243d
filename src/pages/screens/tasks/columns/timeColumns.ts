/*
 * Creates the column sets for the time views: their titles, the rule that assigns a task to a
 * column, and the due date that a column gives. Both sets are fixed to the day passed in as today,
 * so the caller has to create them again when the day changes.
 */
import { getISODay } from 'date-fns';
import { range } from 'es-toolkit';
import type { I18nFormats } from '../../../../i18n/useI18n';
import type { IsoWeekday } from '../../../../model/enums/IsoWeekday';
import {
  createDueDateForNewTask,
  getDueDateGroupBounds,
  getTaskDueDateGroup,
  TaskDueDateGroup,
} from '../../../data/taskGroups/TaskDueDateGroup';
import { getMidnight } from '../../../data/tasks/localDates';
import type { MultiColumnGroup } from '../../../widgets/columns/MultiColumnGroup';
import type { TimeColumns } from './MulticolumnTasksByTime';

type FormatMessage = I18nFormats['formatMessage'];

/**
 * The index is the offset from today, so the order matters.
 */
const NEAR_DAYS = ['_.tasks.dueDate.today', '_.tasks.dueDate.tomorrow'] as const;

/** Today and tomorrow show their weekday as a subtitle. Later days use the weekday as their title. */
function createDayGroup(
  id: string,
  today: number,
  offset: number,
  formatMessage: FormatMessage,
): MultiColumnGroup {
  // The ISO weekday runs from 1 for Monday to 7 for Sunday. If today is Sunday, offset 1 gives 1.
  // From offset 2 on, the lookup below finds no name and the weekday moves up to the title.
  const weekday = formatMessage(`_.iso-weekday.${getISODay(getMidnight(today, offset)) as IsoWeekday}`);
  const name = NEAR_DAYS[offset];
  return { id, title: name ? formatMessage(name) : weekday, subtitle: name ? weekday : null, position: null };
}

/** Creates the columns Today (including overdue tasks), Tomorrow, Upcoming and Someday. */
export function createDueDateColumns(today: number, formatMessage: FormatMessage): TimeColumns {
  const { TODAY, TOMORROW, UPCOMING, SOMEDAY } = TaskDueDateGroup;
  // The bounds are worked out once and shared by all calls of groupBy, so each task is measured
  // against the same day.
  const { todayMidnight, tomorrowMidnight } = getDueDateGroupBounds(today);
  const groups = [
    createDayGroup(TODAY, today, 0, formatMessage),
    createDayGroup(TOMORROW, today, 1, formatMessage),
    { id: UPCOMING, title: formatMessage('_.tasks.dueDate.upcoming'), subtitle: null, position: null },
    { id: SOMEDAY, title: formatMessage('_.tasks.dueDate.someday'), subtitle: null, position: null },
  ];
  return {
    source: 'allmytasks',
    groups: new Map(groups.map((group) => [group.id, group])),
    groupBy: ({ dueDate }) => getTaskDueDateGroup({ dueDate, todayMidnight, tomorrowMidnight }),
    getDueDate: (groupId) => createDueDateForNewTask(groupId as TaskDueDateGroup),
  };
}

/** Creates seven day columns whose IDs are the offset from today. The first also holds overdue tasks. */
export function createDayColumns(today: number, formatMessage: FormatMessage): TimeColumns {
  const offsets = range(7);
  // Each entry is the midnight that ends its day, and so the first moment that no longer belongs
  // to it.
  const ends = offsets.map((offset) => getMidnight(today, offset + 1));
  return {
    source: 'next7days',
    groups: new Map(
      offsets.map((offset) => [`${offset}`, createDayGroup(`${offset}`, today, offset, formatMessage)]),
    ),
    // The first end after the due date wins. Tomorrow at noon is past ends[0] but before ends[1],
    // giving column 1, while an overdue date is already before ends[0] and gives column 0. A date
    // beyond the last end gives -1, which is no column, so the tasks must be limited to these
    // seven days beforehand.
    groupBy: ({ dueDate }) => `${ends.findIndex((end) => (dueDate ?? 0) < end)}`,
    getDueDate: (groupId) => getMidnight(today, Number(groupId)),
  };
}
