/*
 * Renders one personal list as a sortable, droppable sidebar link. It is memoized, and React
 * compares the props shallowly, so when the parent maps over the lists again, a row whose record,
 * address, count and active state are unchanged is skipped.
 */
import { List, ShoppingBasket } from 'lucide-react';
import { memo } from 'react';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { getTaskDropTargetProps } from '../../widgets/taskRow/taskDropTarget';
import { AppSidebarSortableListItem } from './AppSidebarGroupsItemsDraggable';

interface AppSidebarCategoryItemProps {
  category: CategoryRecord;
  href: string;
  count: number;
  isActive: boolean;
}

/** The row of a personal list. Dropping a task on the row moves the task to that list. */
export const AppSidebarCategoryItem = memo(function AppSidebarCategoryItem({
  category: { id, name, isGroceryList },
  href,
  count,
  isActive,
}: AppSidebarCategoryItemProps) {
  // Analytics can be absent. A click then goes unrecorded, but the row still works as a link.
  const analytics = useAnalytics();
  return (
    <AppSidebarSortableListItem
      {...getTaskDropTargetProps({ type: 'CATEGORY', categoryId: id })}
      id={id}
      href={href}
      title={name}
      icon={<List aria-hidden />}
      adornment={isGroceryList && <ShoppingBasket className="u-small-icon" aria-hidden />}
      count={count}
      isActive={isActive}
      onClick={() => analytics?.track('clicked_list')}
    />
  );
});
