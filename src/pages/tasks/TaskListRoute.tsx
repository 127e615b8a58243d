/*
 * Turns the ids in the address into a record and hands `TasksView` what differs between a list and
 * a label: the title, how to rename it, the key of the stored grouping and the filter by id. A
 * list is tried first, then a label. If neither id leads to a record, the user is sent on to all
 * tasks.
 */
import { Navigate, useLocation } from 'react-router';
import {
  TASK_GROUPS_CATEGORY_FILTER_USS_KEY_PREFIX,
  TASK_GROUPS_LABEL_FILTER_USS_KEY_PREFIX,
} from '../../model/config/storageKeys';
import type { CategoryRecord } from '../../model/records/CategoryRecord';
import type { LabelRecord } from '../../model/records/LabelRecord';
import { useAnalytics } from '../auth/AnalyticsProvider';
import { useSyncQueryModelById } from '../data/hooks/useSyncQueryModelById';
import { useSyncUpdateLabelName } from '../data/hooks/useSyncUpdateLabelName';
import { useSyncContext } from '../data/store/SyncContext';
import { TaskGroupsType } from '../data/tasks/TaskGroupsType';
import { isCategoryNameValid } from '../data/updates/nameRules';
import { updateCategory } from '../data/updates/updateCategory';
import { getAllTasksUrl } from '../shell/routes/urls';
import { useRouteParams } from '../shell/routes/useRouteParams';
import { TasksView } from './TasksView';

/** The tasks of the list or the label in the address. */
export function TaskListRoute() {
  const { search } = useLocation();
  const { selectedCategoryId, selectedLabelId } = useRouteParams();
  // Both lookups run on every render, whichever id the address holds, because hooks can't be
  // called conditionally.
  const category = useSyncQueryModelById('category', selectedCategoryId);
  const label = useSyncQueryModelById('label', selectedLabelId);
  // The key: neither a half-typed name nor a closed group goes along to the next list.
  if (category) return <CategoryView key={category.id} category={category} />;
  if (label) return <LabelView key={label.id} label={label} />;
  // Deleted meanwhile, or an old link.
  return <Navigate to={getAllTasksUrl(search)} />;
}

function CategoryView({ category: { id, name } }: { category: CategoryRecord }) {
  const analytics = useAnalytics();
  const { read, update } = useSyncContext();
  // Reads the store when the name is submitted, not when it was drawn, so the update builds on the
  // current record and counter.
  const rename = (value: string) => {
    const { category: categories, clientSyncCounter } = read();
    const model = categories.get(id);
    // A list that is gone, an invalid name or an unchanged one ends here, before anything is
    // tracked or written. Submitting "Household" for a list of that name does nothing.
    if (!model || !isCategoryNameValid(value) || model.name === value) return;
    analytics?.track('renamed_list');
    update({ category: [updateCategory({ model, key: 'name', value, clientSyncCounter })] });
  };
  // The id is part of the filter key, so each list remembers its own grouping.
  return (
    <TasksView
      title={name}
      updateTitle={rename}
      filterKey={`${TASK_GROUPS_CATEGORY_FILTER_USS_KEY_PREFIX}${id}`}
      groupsType={TaskGroupsType.CATEGORY}
      groupsCategoryIdFilter={id}
    />
  );
}

/**
 * Works like `CategoryView`, but the rename goes through a hook that takes the id, and its result
 * isn't awaited.
 */
function LabelView({ label: { id, name, color } }: { label: LabelRecord }) {
  const updateName = useSyncUpdateLabelName();
  return (
    <TasksView
      title={name}
      updateTitle={(value) => void updateName(id, value)}
      color={color}
      filterKey={`${TASK_GROUPS_LABEL_FILTER_USS_KEY_PREFIX}${id}`}
      groupsType={TaskGroupsType.LABEL}
      groupsLabelIdFilter={id}
    />
  );
}
