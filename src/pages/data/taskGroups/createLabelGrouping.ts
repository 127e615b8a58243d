/*
 * Builds the strategy that groups tasks by label, with a final group for tasks that have no live
 * label. Group metas come from the labels that are not deleted, and placement resolves a task's
 * label IDs against those metas. Because a task may land in several groups, the grouper repairs
 * positions across groups together for this filter.
 */
import { filterMapToValuesArray } from '../../../base/filterMapToValuesArray';
import { LABEL_COLORS } from '../../../model/config/LABEL_COLORS';
import { sortLabelsModelViews } from '../labels/sortLabelsModelViews';
import type { TaskGrouping } from './createTaskGroupsGrouper';
import { createGroupedViewFilter, type GroupedView } from './GroupedView';
import { createTaskGroupMeta, findTaskGroup } from './TaskGroup';
import { TaskGroupsFilter } from './TaskGroupsFilter';

/** The ID of the group for tasks without labels. */
export const EMPTY_TAGS_FAKE_ID = 'EMPTY_TAGS_FAKE_ID';
export const EMPTY_TAGS_I18N_KEY = '_.tags.noTags';

/** Creates one group per label and one for unlabelled tasks. A task can be in several groups. */
export function createLabelGrouping(view: GroupedView): TaskGrouping {
  const shared = { type: view.type, filter: TaskGroupsFilter.LABEL };
  return {
    ...shared,
    createMetas({ label }) {
      const labels = sortLabelsModelViews(filterMapToValuesArray(label, ({ isDeleted }) => !isDeleted));
      return [
        ...labels.map(({ id, name, color }) =>
          createTaskGroupMeta({ ...shared, cid: id, groupTitle: name, color }),
        ),
        createTaskGroupMeta({
          ...shared,
          cid: EMPTY_TAGS_FAKE_ID,
          groupTitle: EMPTY_TAGS_I18N_KEY,
          isGroupTitleI18nId: true,
          color: LABEL_COLORS[0],
        }),
      ];
    },
    isOutdated(groups, changes) {
      return [...changes.label].some(([id, label]) => {
        const [meta] = findTaskGroup(groups, id) ?? [];
        if (!label || label.isDeleted) return Boolean(meta);
        // For a label without a group the title comparison is already true, so `meta.color` is
        // read only when the group exists.
        return meta?.groupTitle !== label.name || meta.color !== label.color;
      });
    },
    createPlacement(metas, store) {
      const isInView = createGroupedViewFilter(view, store);
      const indexes = new Map(metas.map(({ cid }, index) => [cid, index]));
      // `createMetas` adds this group even when there are no labels, so the search finds it in
      // metas built there.
      const unlabelledIndex = metas.findIndex(({ cid }) => cid === EMPTY_TAGS_FAKE_ID);
      return (task) => {
        if (!isInView(task)) return [];
        // Deleting a label doesn't remove its ID from the tasks.
        const labelled = (task.labels ?? []).flatMap((cid) => indexes.get(cid) ?? []);
        // With a live label at index 0 and the unlabelled group at 1, labels `['deleted', 'live']`
        // give [0] and `['deleted']` gives [1].
        return labelled.length > 0 ? labelled : [unlabelledIndex];
      };
    },
    // Without an edit, moving a task to another label's group changes its position but not its
    // labels.
    getMoveEdit: () => undefined,
  };
}
