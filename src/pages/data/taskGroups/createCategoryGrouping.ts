/*
 * Builds the strategy that groups a view's tasks by list, for `createTaskGroupsGrouper` to drive.
 * The sorted lists become group metas, and a task is then placed by looking up its list ID among
 * those metas and checking the due date limit they carry. Placement returns indexes into the metas
 * array, so it is valid only for the metas it was created from. One list predicate decides both
 * which groups are created and whether a changed list makes them stale.
 */
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import { getSortedCategories, isAllowedCategoryInAllTasksGroups } from '../categories/getSortedCategories';
import { getMidnight, setDateToDefaultTaskHour } from '../tasks/localDates';
import type { TaskGrouping } from './createTaskGroupsGrouper';
import { createGroupedViewFilter, type GroupedView } from './GroupedView';
import { createTaskGroupMeta, findTaskGroup, type TaskGroupMeta } from './TaskGroup';
import { TaskGroupsFilter } from './TaskGroupsFilter';
import { TaskGroupsType } from './TaskGroupsType';

/** How many days, starting today, a view covers. Views that are not listed have no due date limit. */
const DAYS_SHOWN: Partial<Record<TaskGroupsType, number>> = {
  [TaskGroupsType.MYDAY]: 1,
  [TaskGroupsType.NEXT_SEVEN_DAYS]: 7,
};

/** Creates one group per list. */
export function createCategoryGrouping(view: GroupedView): TaskGrouping {
  const { type, categoryId, labelId } = view;
  const isShown = categoryId
    ? ({ id }: CategoryRecord) => id === categoryId
    : isAllowedCategoryInAllTasksGroups;
  return {
    type,
    filter: TaskGroupsFilter.CATEGORY,
    createMetas({ category, clientSyncCounter }, now) {
      const days = DAYS_SHOWN[type];
      // The limit is the midnight that ends the last day shown: with `days` = 1 it is the end of
      // today. There is no lower limit, so overdue tasks stay visible.
      const time = days
        ? { dueDateEnd: getMidnight(now, days), defaultDueDate: setDateToDefaultTaskHour(now) }
        : {};
      return getSortedCategories({ categories: category.values(), clientSyncCounter })
        .categories.filter(isShown)
        .map(({ id, name }) =>
          createTaskGroupMeta({
            ...time,
            type,
            filter: TaskGroupsFilter.CATEGORY,
            cid: id,
            categoryId: id,
            labelId,
            groupTitle: name ?? '',
          }),
        );
    },
    isOutdated(groups, changes) {
      return [...changes.category].some(([id, category]) => {
        const [meta] = findTaskGroup(groups, id) ?? [];
        if (!category || category.isDeleted === 1) return Boolean(meta);
        // A shown list that has no group yet gives `undefined` here, which differs from its name,
        // so an added list triggers a rebuild just as a renamed one does.
        return isShown(category) ? meta?.groupTitle !== (category.name ?? '') : Boolean(meta);
      });
    },
    createPlacement(metas, store) {
      const isInView = createGroupedViewFilter(view, store);
      const indexes = new Map(metas.map((meta, index) => [meta.categoryId, index]));
      return (task) => {
        const index = indexes.get(task.categoryId);
        // An unknown list reads `metas[-1]`, which is undefined. The index is compared with
        // `undefined` below because 0 is a valid group.
        const meta = metas[index ?? -1];
        return index !== undefined && meta && isDueBefore(meta, task.dueDate) && isInView(task)
          ? [index]
          : [];
      };
    },
    getMoveEdit(_task, target) {
      return target.categoryId ? { key: 'categoryId', value: target.categoryId } : undefined;
    },
  };
}

function isDueBefore({ dueDateEnd }: TaskGroupMeta, dueDate: number | null): boolean {
  // Once there is a limit, tasks without a due date are left out. The limit is exclusive: a task
  // due exactly at that midnight belongs to the next day.
  return dueDateEnd === null || (Boolean(dueDate) && Number(dueDate) < dueDateEnd);
}
