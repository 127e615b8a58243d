import { DndContext, useSensors } from '@dnd-kit/core';
import { sumBy } from 'es-toolkit';
import { type ReactNode, useRef } from 'react';
import { EMPTY } from '../../../base/EMPTY';
import { DragLayer } from '../../kit/overlays/DragLayer';
import { classNames } from '../../kit/utils/classNames';
import { SILENT_DRAG, usePointerSensor } from '../../kit/utils/dragDefaults';
import type { GroupRenderProps } from './GroupRenderer';
import type { MultiColumnItem } from './MultiColumnGroup';
import type { ItemDragData, RenderItem } from './SortableItem';
import { useColumnDrag } from './useColumnDrag';
import { useColumnKeys } from './useColumnKeys';
import type { MultiColumnController } from './useMultiColumnView';
import './MultiColumnView.css';

/**
 * Above this number of items the columns are virtualised. The total of all columns counts, because twenty
 * short columns cost as much to render as one long column.
 */
const VIRTUALIZATION_THRESHOLD = 600;

/** `useColumnDrag` finds the drop position. dnd-kit's detection would measure every item on each move. */
const NO_TARGETS = () => [];
const ACCESSIBILITY = { ...SILENT_DRAG, restoreFocus: false };

interface MultiColumnViewProps<Item> {
  rootController: MultiColumnController<Item>;
  /** Must be memoised, or every item re-renders. The item's focusable element needs `data-row-focus`. */
  renderItem: RenderItem<Item>;
  renderGroup: (props: GroupRenderProps<Item>, index: number) => ReactNode;
  groupWrapperClassName?: string | undefined;
  groupWrapperDraggedOverClassName?: string | undefined;
}

/**
 * Shows columns side by side. Items can be moved within and between them with the pointer or the keyboard.
 */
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
  const { onKeyDown, focusRequest, forgetFocusRequest } = useColumnKeys(rootController);
  const isVirtualized = sumBy([...groupedItems.values()], ({ length }) => length) > VIRTUALIZATION_THRESHOLD;

  return (
    <DndContext
      sensors={sensors}
      collisionDetection={NO_TARGETS}
      accessibility={ACCESSIBILITY}
      // dnd-kit's auto-scroll doesn't work in right-to-left layouts.
      autoScroll={false}
      onDragStart={({ active }) => {
        const { model, groupId } = active.data.current as ItemDragData<Item>;
        forgetFocusRequest();
        rootController.onDragStart(model, groupId);
      }}
      onDragEnd={rootController.onDragEnd}
      onDragCancel={rootController.onDragCancel}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: key presses bubble here from the items. */}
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
      </div>
      <DragLayer>
        {draggedItem && (
          <div className="MultiColumnView__dragged" inert>
            {renderItem({ item: draggedItem, isDragging: false, isVirtualized: false, isTabStop: false })}
          </div>
        )}
      </DragLayer>
    </DndContext>
  );
}
