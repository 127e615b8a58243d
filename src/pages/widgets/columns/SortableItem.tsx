import { useDraggable } from '@dnd-kit/core';
import { memo, type ReactNode, useCallback, useEffect, useState } from 'react';
import { classNames } from '../../kit/utils/classNames';
import type { MultiColumnItem } from './MultiColumnGroup';
import './SortableItem.css';

export interface ItemRenderProps<Item> {
  readonly item: Item;
  /** Whether this is the placeholder of the item that is being dragged. */
  readonly isDragging: boolean;
  readonly isVirtualized: boolean;
  /** Each column has one tab stop. The other items are reached with the arrow keys. */
  readonly isTabStop: boolean;
}

export type RenderItem<Item> = (props: ItemRenderProps<Item>) => ReactNode;

/** The data that an item attaches to its drag. */
export interface ItemDragData<Item> {
  readonly model: Item;
  readonly groupId: string;
}

interface SortableItemProps<Item> extends ItemDragData<Item> {
  dragId: string;
  index: number;
  /** In pixels. The item fills it. */
  minHeight?: number | undefined;
  disabledDrag: boolean;
  isDragging: boolean;
  isVirtualized: boolean;
  isTabStop: boolean;
  renderItem: RenderItem<Item>;
  measure: ((element: HTMLElement | null) => void) | undefined;
}

function ItemContent<Item>({
  renderItem,
  ...props
}: ItemRenderProps<Item> & { renderItem: RenderItem<Item> }) {
  return renderItem(props);
}

/** Keeps the content from re-rendering when only the item's index changes. */
const MemoItemContent = memo(ItemContent) as typeof ItemContent;

function Sortable<Item extends MultiColumnItem>({
  model,
  groupId,
  dragId,
  index,
  minHeight,
  disabledDrag,
  measure,
  ...content
}: SortableItemProps<Item>) {
  const data = { model, groupId } satisfies ItemDragData<Item>;
  const { setNodeRef, listeners } = useDraggable({ id: dragId, data, disabled: disabledDrag });
  const ref = useCallback(
    (element: HTMLElement | null) => {
      setNodeRef(element);
      measure?.(element);
    },
    [setNodeRef, measure],
  );
  const [isDragBlocked, setIsDragBlocked] = useState(false);
  useEffect(() => {
    if (!isDragBlocked) return;
    const release = () => setIsDragBlocked(false);
    window.addEventListener('pointerup', release, true);
    return () => window.removeEventListener('pointerup', release, true);
  }, [isDragBlocked]);

  return (
    <li
      ref={ref}
      className={classNames(
        'SortableItem',
        content.isDragging && 'SortableItem--isDragging',
        isDragBlocked && 'SortableItem--isDragDisableCursor',
        minHeight !== undefined && 'SortableItem--hasMinHeight',
      )}
      style={{ minBlockSize: minHeight }}
      data-item-id={model.id}
      data-index={index}
      onPointerDown={(event) => {
        // React also bubbles events from the item's menus and dialogs, which are in portals, to this handler.
        if (!event.currentTarget.contains(event.target as Node)) return;
        if (disabledDrag) setIsDragBlocked(true);
        else listeners?.onPointerDown?.(event);
      }}
    >
      <MemoItemContent {...content} item={model} />
    </li>
  );
}

/** A draggable item in a column. */
export const SortableItem = memo(Sortable) as typeof Sortable;
