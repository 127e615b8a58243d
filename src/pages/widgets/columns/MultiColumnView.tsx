/*
 * Renders the columns and turns drags and key presses into calls on the controller, which holds
 * the items, the dragged item and the highlighted column. When a drag starts, the item and its
 * column go to the controller. From then on, pointer positions are turned into drop places and
 * reported back, while a frame callback scrolls the view. Arrow keys take a separate path through
 * `useColumnKeys`, whose focus request is passed down to the column it names.
 */
import { sumBy } from 'es-toolkit';
import { type ReactNode, useRef } from 'react';
import { EMPTY } from '../../../base/EMPTY';
import { DragArea } from '../../kit/drag/DragArea';
import { DragLayer } from '../../kit/drag/DragLayer';
import { isBesideView, type Point } from '../../kit/drag/findUnderPointer';
import { classNames } from '../../kit/utils/classNames';
import { useKeptScroll } from '../viewLayout/scrollStates';
import { findColumnPlace } from './findColumnPlace';
import type { GroupRenderProps } from './GroupRenderer';
import type { MultiColumnItem } from './MultiColumnGroup';
import type { ItemDragData, RenderItem } from './SortableItem';
import { scrollColumns } from './scrollColumns';
import { useColumnKeys } from './useColumnKeys';
import type { MultiColumnController } from './useMultiColumnView';
import './MultiColumnView.css';

/**
 * Above this number of items the columns are virtualised. The total of all columns counts, because twenty
 * short columns cost as much to render as one long column.
 */
const VIRTUALIZATION_THRESHOLD = 600;

interface MultiColumnViewProps<Item> {
  rootController: MultiColumnController<Item>;
  /** Must be memoised, or every item re-renders. The item's focusable element needs `data-row-focus`. */
  renderItem: RenderItem<Item>;
  /**
   * Its output must contain a `data-first-index` element whose children are the item elements and
   * whose parent is the column's scroller. Without it, neither drop positions nor vertical
   * scrolling work.
   */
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
  const { onScroll } = useKeptScroll(view);
  const { onKeyDown, focusRequest, forgetFocusRequest } = useColumnKeys(rootController);
  // An item counts once for each column that holds it. Twenty columns of 30 items make exactly 600
  // and are still rendered in full; one more item turns virtualisation on for all columns.
  const isVirtualized = sumBy([...groupedItems.values()], ({ length }) => length) > VIRTUALIZATION_THRESHOLD;

  const updatePlace = (point: Point) => {
    // `draggedItem` comes from the last render, so points that arrive before the started drag has
    // rendered are ignored.
    if (!view.current || !draggedItem) return;
    // This must come before the search below, which falls back to the nearest column and would
    // offer a place even for a point beside the view.
    if (isBesideView(view.current, point)) return rootController.onDragOver(null);
    const place = findColumnPlace(view.current, point, draggedItem.id);
    // No place means that no column or no item list was found. Nothing is reported then, unlike
    // the explicit null above.
    if (place) rootController.onDragOver(place);
  };

  return (
    <DragArea
      onPoint={updatePlace}
      onFrame={(point, elapsed) => view.current && scrollColumns(view.current, point, elapsed)}
      onDragStart={({ active }) => {
        const { model, groupId } = active.data.current as ItemDragData<Item>;
        // Otherwise a request left from the keyboard would still be handed to its column during
        // the drag.
        forgetFocusRequest();
        // The item alone would not tell where the drag began, because it can be shown in several
        // columns.
        rootController.onDragStart(model, groupId);
      }}
      onDragEnd={rootController.onDragEnd}
      onDragCancel={rootController.onDragCancel}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: key presses bubble here from the items. */}
      <div
        {...rootController.listProps}
        ref={view}
        className="MultiColumnView ColumnFrame__area"
        onKeyDown={onKeyDown}
        onScroll={onScroll}
      >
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
    </DragArea>
  );
}
