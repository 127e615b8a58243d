/*
 * Resolves the list or label ids from the route to their records and shows the tasks of the one
 * that exists, or redirects to a not-found URL when neither is live. The inner component is keyed
 * by the record's id, so everything it remembers belongs to a single list or label. There the view
 * choices feed useTasksView, and its result supplies both the toolbar and the body, which is
 * either split or multi-column. The toolbar's title is editable: edits go back to the synced
 * record, and a refused label name can open an error modal.
 */
import { ShoppingBasket } from 'lucide-react';
import { memo, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Navigate, useLocation } from 'react-router';
import { CATEGORY_NAME_MAX_LENGTH, LABEL_NAME_MAX_LENGTH } from '../../../model/config/limits';
import {
  TASK_GROUPS_CATEGORY_FILTER_USS_KEY_PREFIX,
  TASK_GROUPS_LABEL_FILTER_USS_KEY_PREFIX,
} from '../../../model/config/storageKeys';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import type { LabelRecord } from '../../../model/records/LabelRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncUpdateCategories } from '../../data/categories/useSyncUpdateCategories';
import { useSyncUpdateLabelName } from '../../data/labels/useSyncUpdateLabelName';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { TaskGroupsType } from '../../data/taskGroups/TaskGroupsType';
import { isCategoryNameValid } from '../../data/updates/nameRules';
import { getNotFoundListUrl } from '../../navigation/routes/urls';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { LabelUpdateErrorModal } from '../../widgets/labels/LabelUpdateErrorModal';
import type { TasksToolBarTitleProps } from '../../widgets/toolbar/TasksToolBarTitle';
import { TasksToolBarSettings } from './listSettings/TasksToolBarSettings';
import { TasksToolBar } from './toolbar/TasksToolBar';
import type { TasksToolBarSortingProps } from './toolbar/TasksToolBarSorting';
import { TasksRouteMultiColumn } from './view/TasksRouteMultiColumn';
import { TasksRouteSplit } from './view/TasksRouteSplit';
import { TasksViewLayout } from './view/TasksViewLayout';
import { type TasksToolBarState, useTasksView } from './view/useTasksView';
import { useViewChoices } from './view/useViewChoices';

/** Shows the tasks of the list or label in the URL. */
export function TasksRouteWrapper() {
  const { search } = useLocation();
  // Both lookups run on each render because hooks can't be conditional. The category is tested
  // first, so it wins if both ids lead to a live record.
  const { selectedCategoryId, selectedLabelId } = useRouteParams();
  const category = useSyncQueryModelById('category', selectedCategoryId);
  const label = useSyncQueryModelById('label', selectedLabelId);
  const analytics = useAnalytics();
  // Despite the event's name, the usage reports expect it from this route as well.
  useEffect(() => analytics?.track('entered_my_day_triggered', { extra_str1: 'default' }), [analytics]);
  // The key resets collapsed groups, the batch selection and other state when another list is opened.
  if (category && !category.isDeleted) return <TasksRoute key={category.id} category={category} />;
  if (label && !label.isDeleted) return <TasksRoute key={label.id} label={label} />;
  // The list or label was deleted while it was open, or the link is outdated.
  return <Navigate replace to={getNotFoundListUrl(search)} />;
}

/**
 * Exactly one of the two is set. This is what makes `category ?? label` a record rather than
 * possibly undefined.
 */
type TasksRouteProps = { category: CategoryRecord; label?: never } | { category?: never; label: LabelRecord };

function TasksRoute(props: TasksRouteProps) {
  const { category, label } = props;
  const { id } = category ?? label;
  // The key is a prefix plus the id, so each list or label has choices of its own. Prefix, groups
  // type and id filter all depend on the same test and must change together.
  const { view, isSplit, sorting } = useViewChoices(
    `${category ? TASK_GROUPS_CATEGORY_FILTER_USS_KEY_PREFIX : TASK_GROUPS_LABEL_FILTER_USS_KEY_PREFIX}${id}`,
    category
      ? { groupsType: TaskGroupsType.CATEGORY, groupsCategoryIdFilter: id }
      : { groupsType: TaskGroupsType.LABEL, groupsLabelIdFilter: id },
  );
  const tasksView = useTasksView(view);

  return (
    <TasksViewLayout
      tasksView={tasksView}
      toolbar={<ToolBar {...props} state={tasksView.toolbarState} sorting={sorting} />}
    >
      {isSplit ? <TasksRouteSplit tasksView={tasksView} /> : <TasksRouteMultiColumn tasksView={tasksView} />}
    </TasksViewLayout>
  );
}

type ToolBarProps = TasksRouteProps & { state: TasksToolBarState; sorting: TasksToolBarSortingProps };

/**
 * The memo compares props shallowly, so a render is skipped only while the toolbar state and the
 * sorting object keep their identity.
 */
const ToolBar = memo(function ToolBar(props: ToolBarProps) {
  const { category, label, state, sorting } = props;
  // Passes the props object whole: rebuilt from the separate category and label variables, it
  // would no longer satisfy the either-or type.
  const { titleProps, isNameTaken, dismissNameTaken } = useEditableTitle(props);
  return (
    <>
      <TasksToolBar
        state={state}
        icon={category?.isGroceryList ? <ShoppingBasket aria-hidden /> : undefined}
        {...titleProps}
        titleColor={label?.color}
        sorting={sorting}
        renderMoreOptions={(close) => (
          <TasksToolBarSettings
            category={category}
            view={state.view}
            onActivateBatchMode={state.startBatchMode}
            closeMenu={close}
          />
        )}
      />
      <LabelUpdateErrorModal isVisible={isNameTaken} onClose={dismissNameTaken} />
    </>
  );
});

/** Renames the list or label as the user edits the toolbar's title. */
function useEditableTitle({ category, label }: TasksRouteProps) {
  const analytics = useAnalytics();
  const updateCategories = useSyncUpdateCategories();
  const updateLabelName = useSyncUpdateLabelName();
  const { id, name } = category ?? label;
  const [isNameTaken, setIsNameTaken] = useState(false);
  // A ref and not state, because updateTitle has to read the latest value and no output depends on
  // it.
  const isEditing = useRef(false);

  // Leaving by a shortcut or a deep link discards a half-typed name. The title commits when it unmounts, but
  // in a passive effect, which runs after this cleanup.
  const shownId = useRef<string>(undefined);
  // Set in the commit that shows the record and cleared in the commit that removes it. A title
  // committed afterwards compares its key with undefined and is dropped by updateTitle.
  useLayoutEffect(() => {
    shownId.current = id;
    return () => {
      shownId.current = undefined;
    };
  }, [id]);

  const titleProps: TasksToolBarTitleProps = {
    title: name,
    titleKey: id,
    maxLength: label ? LABEL_NAME_MAX_LENGTH : CATEGORY_NAME_MAX_LENGTH,
    onEditStart() {
      isEditing.current = true;
    },
    // A taken label name opens the modal only if updateTitle is called after this. Calls made
    // before it fail silently.
    onEditEnd() {
      isEditing.current = false;
    },
    updateTitle(value, titleKey) {
      // Typed text may hold an accent as a separate character. With the name stored as a single
      // "é", a typed "e" plus combining accent normalizes to the same text, so nothing is written.
      if (titleKey !== shownId.current || value.normalize('NFC') === name) return;
      if (label) {
        // A duplicate name is not an error while the user is still typing.
        if (!updateLabelName(id, value) && !isEditing.current) setIsNameTaken(true);
      } else if (isCategoryNameValid(value)) {
        // Reached only for lists. An invalid name is skipped without a message, and the stored
        // name stays as it was.
        analytics?.track('renamed_list');
        updateCategories([{ id, key: 'name', value }]);
      }
    },
  };
  return { titleProps, isNameTaken, dismissNameTaken: () => setIsNameTaken(false) };
}
