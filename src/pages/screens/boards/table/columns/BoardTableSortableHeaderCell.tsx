/*
 * Renders one column header that can be sorted by dragging, moved by keys and resized. The
 * column's key ties these together: it is the sortable id, it selects the width property, and it
 * is passed to the move and resize callbacks. The header keeps no order or width itself but
 * reports each change to its parent and shows what comes back.
 */
import { useSortable } from '@dnd-kit/sortable';
import { CSS } from '@dnd-kit/utilities';
import { type KeyboardEvent, memo, type ReactNode } from 'react';
import { useI18n } from '../../../../../i18n/useI18n';
import { tableViewColumnHelpers } from '../../../../../model/cards/tableViewColumnHelpers';
import type { TableViewColumn } from '../../../../../model/config/TABLE_VIEW_CONFIG';
import { classNames } from '../../../../kit/utils/classNames';
import { BoardTableSizeHandle } from './BoardTableSizeHandle';
import { getWidthProperty } from './useTableColumns';
import './BoardTableSortableHeaderCell.css';

const { getKey, isSortable } = tableViewColumnHelpers;

interface BoardTableSortableHeaderCellProps {
  column: TableViewColumn;
  name: string;
  /** The user can neither move nor resize the column. */
  disabled: boolean;
  onMove: (key: string, step: number) => void;
  onResize: (key: string, change: number) => void;
  /**
   * Neither this nor onResizeCancel receives a key, so the parent must know which resize is under
   * way.
   */
  onResizeEnd: () => void;
  onResizeCancel: () => void;
  /** Replaces the name. */
  children: ReactNode;
}

/** The header of one column, which moves by dragging or with Alt and the arrow keys. */
export const BoardTableSortableHeaderCell = memo(function BoardTableSortableHeaderCell({
  column,
  name,
  disabled,
  onMove,
  onResize,
  onResizeEnd,
  onResizeCancel,
  children,
}: BoardTableSortableHeaderCellProps) {
  const { direction } = useI18n();
  const key = getKey(column);
  // Governs moving only. A column that isn't sortable still gets a size handle unless the header
  // is disabled.
  const isMovable = !disabled && isSortable(column);
  const { setNodeRef, listeners, transform, transition, isDragging } = useSortable({
    id: key,
    disabled: !isMovable,
  });
  // Set after the spread listeners, so it replaces any key handler among them. The header itself
  // takes no focus: the keys bubble up from the size handle, which leaves arrows with Alt alone.
  const moveWithKeys = (event: KeyboardEvent) => {
    const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
    // Keys pressed in the name's input are left to text editing.
    if (!step || !event.altKey || !isMovable || (event.target as Element).matches('input')) return;
    event.preventDefault();
    // Steps follow the column order, which runs from right to left in such languages. There
    // ArrowLeft gives -1, which is turned into 1, the next column.
    onMove(key, direction === 'rtl' ? -step : step);
  };
  return (
    <th
      ref={setNodeRef}
      scope="col"
      aria-label={name}
      className={classNames(
        'BoardTableSortableHeaderCell',
        !isSortable(column) && 'BoardTableSortableHeaderCell--isSticky',
        isMovable && 'BoardTableSortableHeaderCell--isMovable',
        isDragging && 'BoardTableSortableHeaderCell--isDragging',
      )}
      style={{
        inlineSize: `var(${getWidthProperty(key)})`,
        transform: CSS.Translate.toString(transform),
        transition,
      }}
      {...listeners}
      onKeyDown={moveWithKeys}
    >
      {children || (
        <span className="BoardTableSortableHeaderCell__name" dir="auto">
          {name}
        </span>
      )}
      {!disabled && (
        <BoardTableSizeHandle
          name={name}
          width={column.width}
          isMovable={isMovable}
          onMove={(change) => onResize(key, change)}
          onEnd={onResizeEnd}
          onCancel={onResizeCancel}
        />
      )}
    </th>
  );
});
