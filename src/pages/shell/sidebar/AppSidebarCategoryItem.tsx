import { useSortable } from '@dnd-kit/sortable';
import { List, ShoppingBasket } from 'lucide-react';
import { type KeyboardEvent, memo, useEffect } from 'react';
import { useLocation } from 'react-router';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { getCategoryUrl } from '../../navigation/routes/urls';
import { getTaskDropTargetProps } from '../../widgets/taskRow/taskDropTarget';
import { AppSidebarListItem } from './AppSidebarListItem';

interface AppSidebarCategoryItemProps {
  category: CategoryRecord;
  count: number;
  isActive: boolean;
  /** Up or down by one place. */
  onMoveBy: (id: string, step: -1 | 1) => void;
}

/** One list: takes tasks that are dropped on it, and moves among the others by pointer or with Alt and an arrow key. */
export const AppSidebarCategoryItem = memo(function AppSidebarCategoryItem({
  category: { id, name, isGroceryList },
  count,
  isActive,
  onMoveBy,
}: AppSidebarCategoryItemProps) {
  const analytics = useAnalytics();
  const { search } = useLocation();
  const { setNodeRef, listeners, transform, transition, isDragging } = useSortable({ id });
  useClickLessDrag(isDragging);

  const handleKeyDown = (event: KeyboardEvent) => {
    if (!event.altKey || (event.key !== 'ArrowUp' && event.key !== 'ArrowDown')) return;
    event.preventDefault();
    onMoveBy(id, event.key === 'ArrowUp' ? -1 : 1);
  };

  return (
    <AppSidebarListItem
      {...getTaskDropTargetProps({ type: 'CATEGORY', categoryId: id })}
      {...listeners}
      ref={setNodeRef}
      style={{
        translate: transform ? `0 ${Math.round(transform.y)}px` : undefined,
        transition: transition?.replace('transform', 'translate'),
      }}
      data-dragging={isDragging || undefined}
      href={getCategoryUrl(search, id)}
      title={name}
      icon={<List aria-hidden />}
      adornment={isGroceryList && <ShoppingBasket className="u-small-icon" aria-hidden />}
      count={count}
      isActive={isActive}
      onClick={() => analytics?.track('clicked_list')}
      onKeyDown={handleKeyDown}
    />
  );
});

/** The end of a drag is a click for the browser: on a link it would leave the page. */
function useClickLessDrag(isDragging: boolean): void {
  useEffect(() => {
    if (!isDragging) return;
    const refuse = (event: Event) => event.preventDefault();
    window.addEventListener('click', refuse, { capture: true });
    // The click comes right after the drag has ended.
    return () => void setTimeout(() => window.removeEventListener('click', refuse, { capture: true }), 50);
  }, [isDragging]);
}
