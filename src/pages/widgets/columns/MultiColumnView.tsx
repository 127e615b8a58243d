import { DndContext, DragOverlay, useSensors } from '@dnd-kit/core';
import { sumBy } from 'es-toolkit';
import { type ReactNode, useRef } from 'react';
import { EMPTY } from '../../../base/EMPTY';
import { Portal, PortalTypes } from '../../kit/overlays/Portal';
import { classNames } from '../../kit/utils/classNames';
import { SILENT_DRAG, TASK_DROP_ANIMATION, usePointerSensor } from '../../kit/utils/dragDefaults';
import type { GroupRenderProps } from './GroupRenderer';
import type { MultiColumnItem } from './MultiColumnGroup';
import type { ItemDragData, RenderItem } from './SortableItem';
import { useColumnDrag } from './useColumnDrag';
import { useColumnKeys } from './useColumnKeys';
import type { MultiColumnController } from './useMultiColumnView';
import './MultiColumnView.css';

/** With more items than this, columns draw only those in sight. All columns count: twenty short ones weigh as much as a long one. */
const MOST_DRAWN_ITEMS = 600;

/** The columns find the place themselves: the toolkit would measure every item at every move. */
const NO_TARGETS = () => [];
const ACCESSIBILITY = { ...SILENT_DRAG, restoreFocus: false };

interface MultiColumnViewProps<Item> {
  rootController: MultiColumnController<Item>;
  /** Keep it the same function, or every item is drawn anew. What takes the keyboard carries `data-row-focus`. */
  renderItem: RenderItem<Item>;
  renderGroup: (props: GroupRenderProps<Item>, index: number) => ReactNode;
  groupWrapperClassName?: string | undefined;
  groupWrapperDraggedOverClassName?: string | undefined;
}

/** Columns side by side, between which items are moved by pointer or by keys. */
export function MultiColumnView<Item extends MultiColumnItem>({
  rootController,
  renderItem,
  renderGroup,
  groupWrapperClassName,
  groupWrapperDraggedOverClassName,
}: MultiColumnViewProps<Item>) {
  const { groups, groupedItems, draggedItem, overGroupId } = rootController;
  const view = useRef<HTMLDivElement>(null);
  const sensors = useSensors(usePointerSensor());
  useColumnDrag(view, draggedItem?.id, rootController.onDragOver);
  const { onKeyDown, focusRequest, announcement, forgetFocusRequest } = useColumnKeys(rootController);
  const isVirtualized = sumBy([...groupedItems.values()], ({ length }) => length) > MOST_DRAWN_ITEMS;

  return (
    <DndContext
      sensors={sensors}
      collisionDetection={NO_TARGETS}
      accessibility={ACCESSIBILITY}
      // The toolkit's own can't scroll a page that reads from the right.
      autoScroll={false}
      onDragStart={({ active }) => {
        const { model, groupId } = active.data.current as ItemDragData<Item>;
        forgetFocusRequest();
        rootController.onDragStart(model, groupId);
      }}
      onDragEnd={rootController.onDragEnd}
      onDragCancel={rootController.onDragCancel}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the keys belong to the items inside. */}
      <div ref={view} className="MultiColumnView" onKeyDown={onKeyDown}>
        {groups.map((group, index) => (
          <div
            key={group.id}
            className={classNames(
              'MultiColumnView__group',
              groupWrapperClassName,
              group.id === overGroupId && groupWrapperDraggedOverClassName,
            )}
            data-group-id={group.id}
          >
            {renderGroup(
              {
                group,
                items: groupedItems.get(group.id) ?? EMPTY,
                renderItem,
                rootController,
                isVirtualized,
                focusRequest: focusRequest?.groupId === group.id ? focusRequest : null,
              },
              index,
            )}
          </div>
        ))}
        <div className="MultiColumnView__announcement" aria-live="polite">
          {announcement}
        </div>
      </div>
      <Portal type={PortalTypes.DRAG_LAYER}>
        <DragOverlay dropAnimation={TASK_DROP_ANIMATION}>
          {draggedItem && (
            <div className="MultiColumnView__dragged" inert>
              {renderItem({ item: draggedItem, isDragging: false, isVirtualized: false, isTabStop: false })}
            </div>
          )}
        </DragOverlay>
      </Portal>
    </DndContext>
  );
}
