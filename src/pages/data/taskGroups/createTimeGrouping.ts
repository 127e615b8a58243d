/*
 * Builds the strategy that groups tasks by due date. The view type selects the metas: a single
 * group for today, seven weekday groups, or the general due date ranges. Placement then depends
 * only on the start and end stored in those metas, and a move takes the target meta's default due
 * date. Since the bounds are computed from `now`, the groups have to be rebuilt once the first one
 * has ended.
 */
import { getISODay } from 'date-fns';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { setHourOf } from '../../../model/utils/localTime';
import { getMidnight, setDateToDefaultTaskHour } from '../tasks/localDates';
import type { TaskGrouping } from './createTaskGroupsGrouper';
import { createGroupedViewFilter, type GroupedView } from './GroupedView';
import { createDueDateForNewTask, getDueDateGroupBounds, TaskDueDateGroup } from './TaskDueDateGroup';
import { createTaskGroupMeta, type TaskGroupMeta } from './TaskGroup';
import { TaskGroupsFilter } from './TaskGroupsFilter';
import { TaskGroupsType } from './TaskGroupsType';

const { TIME } = TaskGroupsFilter;

/** Groups tasks by due date range. The Next 7 Days view gets one group per day. */
export function createTimeGrouping(view: GroupedView): TaskGrouping {
  return {
    type: view.type,
    filter: TIME,
    createMetas(_store, now) {
      if (view.type === TaskGroupsType.MYDAY) return [createTodayMeta(view, now)];
      return view.type === TaskGroupsType.NEXT_SEVEN_DAYS
        ? createWeekdayMetas(view, now)
        : createDueDateMetas(view, now);
    },
    // The groups become stale at midnight.
    isOutdated(groups, _changes, now) {
      // Only the first group is checked, so the group that ends earliest must come first. An empty
      // list of groups, or a first group without an end, never counts as outdated.
      const end = groups[0]?.[0].dueDateEnd ?? null;
      return end !== null && end <= now;
    },
    createPlacement(metas, store) {
      const isInView = createGroupedViewFilter(view, store);
      return (task) => {
        if (!isInView(task)) return [];
        // A task that fits no range is left out, such as one without a due date in the Next 7 Days
        // view.
        const index = metas.findIndex((meta) => isDueIn(meta, task.dueDate));
        return index === -1 ? [] : [index];
      };
    },
    // A moved task keeps its time of day, but is never given a due date in the past.
    getMoveEdit({ dueDate }, { defaultDueDate }, now) {
      // A target group without a default due date clears the task's due date.
      if (defaultDueDate === null) return { key: 'dueDate', value: null };
      const value = dueDate ? setHourOf(defaultDueDate, dueDate) : defaultDueDate;
      // For example, a task due at 09:00 that is moved to today at 15:00 becomes due at 15:00, not
      // 09:00.
      return { key: 'dueDate', value: Math.max(value, now) };
    },
  };
}

function isDueIn({ dueDateStart, dueDateEnd }: TaskGroupMeta, dueDate: number | null): boolean {
  if (!dueDate) return dueDateStart === null && dueDateEnd === null;
  // A group without bounds is reserved for tasks without a due date. Without this check, the
  // infinite fallbacks below would let it accept every dated task.
  if (dueDateStart === null && dueDateEnd === null) return false;
  // The start is inclusive and the end exclusive, so a task due exactly at midnight falls into the
  // later of two adjacent groups.
  return dueDate >= (dueDateStart ?? -Infinity) && dueDate < (dueDateEnd ?? Infinity);
}

function createDueDateMetas(view: GroupedView, now: number): TaskGroupMeta[] {
  const { todayMidnight, tomorrowMidnight } = getDueDateGroupBounds(now);
  // `todayMidnight` is the midnight that ends today. TODAY has no start, so it also takes overdue
  // tasks, and SOMEDAY has no bounds, which makes it the group for tasks without a due date.
  const bounds = {
    [TaskDueDateGroup.TODAY]: { dueDateEnd: todayMidnight },
    [TaskDueDateGroup.TOMORROW]: { dueDateStart: todayMidnight, dueDateEnd: tomorrowMidnight },
    [TaskDueDateGroup.UPCOMING]: { dueDateStart: tomorrowMidnight },
    [TaskDueDateGroup.SOMEDAY]: {},
  };
  return Object.values(TaskDueDateGroup).map((dueDateGroup) =>
    createTaskGroupMeta({
      ...view,
      ...bounds[dueDateGroup],
      filter: TIME,
      cid: dueDateGroup,
      dueDateGroup,
      groupTitle: `_.tasks.dueDate.${dueDateGroup.toLowerCase()}`,
      isGroupTitleI18nId: true,
      defaultDueDate: createDueDateForNewTask(dueDateGroup, now),
    }),
  );
}

function createTodayMeta(view: GroupedView, now: number): TaskGroupMeta {
  const isoWeekday = getISODay(now) as IsoWeekday;
  return createTaskGroupMeta({
    ...view,
    filter: TIME,
    cid: isoWeekday,
    isoWeekday,
    groupTitle: '_.tasks.today.group-title',
    isGroupTitleI18nId: true,
    defaultDueDate: setDateToDefaultTaskHour(now),
    dueDateEnd: getMidnight(now, 1),
  });
}

/** Creates one group for each of the next seven days. The first group also holds overdue tasks. */
function createWeekdayMetas(view: GroupedView, now: number): TaskGroupMeta[] {
  // Seven consecutive days have seven different weekdays, so the weekday can serve as the group
  // ID. Starting on a Friday, the IDs are 5, 6, 7, 1, 2, 3, 4; an eighth day would repeat 5.
  return Array.from({ length: 7 }, (_, days) => {
    const day = getMidnight(now, days);
    const isoWeekday = getISODay(day) as IsoWeekday;
    return createTaskGroupMeta({
      ...view,
      filter: TIME,
      cid: isoWeekday,
      isoWeekday,
      groupTitle:
        days === 0
          ? `_.tasks.next-seven-days.first-group-title.iso-weekday.${isoWeekday}`
          : `_.iso-weekday.${isoWeekday}`,
      isGroupTitleI18nId: true,
      defaultDueDate: setDateToDefaultTaskHour(day),
      dueDateStart: days === 0 ? null : day,
      dueDateEnd: getMidnight(now, days + 1),
    });
  });
}
