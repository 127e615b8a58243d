import { closestCenter, DndContext, type DragEndEvent, useSensors } from '@dnd-kit/core';
import { SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { Lock, Plus } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncCategories } from '../../data/categories/useSyncCategories';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { SILENT_DRAG, usePointerSensor } from '../../kit/utils/dragDefaults';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { AppSidebarCategoryCreate } from './AppSidebarCategoryCreate';
import { AppSidebarCategoryItem } from './AppSidebarCategoryItem';
import { AppSidebarSection } from './AppSidebarSection';
import { AppSidebarToolButton } from './AppSidebarToolButton';

/** The user's own lists, in the order that they gave them. */
export function AppSidebarCategories() {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { selectedCategoryId } = useRouteParams();
  const { categories, categoriesSizes, updateCategories } = useSyncCategories();
  const [isCreating, setIsCreating] = useState(false);
  useDeepLink('addlist', () => setIsCreating(true));

  /** The list takes the place of the other one. */
  const move = useStableCallback((id: string, overId: string | undefined) => {
    const index = categories.findIndex((category) => category.id === overId);
    if (id === overId || index === -1) return;
    const others = categories.filter((category) => category.id !== id);
    const value = Positioning2.getPositionBetween(others[index - 1]?.position, others[index]?.position);
    analytics?.track('drag_dropped_list');
    updateCategories([{ id, key: 'position', value }]);
  });
  const moveBy = useStableCallback((id: string, step: -1 | 1) => {
    const index = categories.findIndex((category) => category.id === id);
    move(id, categories[index + step]?.id);
  });
  const handleDragEnd = ({ active, over }: DragEndEvent) => move(String(active.id), over?.id.toString());

  const sensors = useSensors(usePointerSensor());
  const hint = formatMessage('_.sidebar.hint.my-lists');
  return (
    <>
      <DndContext
        sensors={sensors}
        collisionDetection={closestCenter}
        accessibility={SILENT_DRAG}
        onDragEnd={handleDragEnd}
      >
        <AppSidebarSection
          name="categories"
          title={formatMessage('_.sidebar.title.my-lists')}
          count={categories.length}
          adornment={
            <TooltipSmallInfo as="span" text={hint} delay={150}>
              <Lock className="u-small-icon" role="img" aria-label={hint} />
            </TooltipSmallInfo>
          }
          tools={
            <AppSidebarToolButton
              label={formatMessage('KeyboardShortcutsModal.keys.ADD_CATEGORY')}
              onClick={() => setIsCreating(true)}
            >
              <Plus aria-hidden />
            </AppSidebarToolButton>
          }
        >
          <SortableContext items={categories as { id: string }[]} strategy={verticalListSortingStrategy}>
            {categories.map((category) => (
              <AppSidebarCategoryItem
                key={category.id}
                category={category}
                count={categoriesSizes.get(category.id) ?? 0}
                isActive={category.id === selectedCategoryId}
                onMoveBy={moveBy}
              />
            ))}
          </SortableContext>
        </AppSidebarSection>
      </DndContext>
      <AppSidebarCategoryCreate isOpen={isCreating} onClose={() => setIsCreating(false)} />
    </>
  );
}
