import type { ComponentProps, CSSProperties, ReactNode, RefObject } from 'react';
import { classNames } from '../../kit/utils/classNames';
import { useKeptScroll } from '../viewLayout/scrollStates';
import { useVisibleColumns } from './useVisibleColumns';
import './MovableColumns.css';

/** A column that is being dragged. */
export interface ColumnDrag {
  readonly id: string;
  /** The column whose place the dragged one would take. */
  readonly overId: string | null;
}

interface MovableColumnsProps<Column> extends Omit<ComponentProps<'div'>, 'onScroll'> {
  ref: RefObject<HTMLDivElement | null>;
  columns: readonly Column[];
  drag: ColumnDrag | null;
  /** Unless the column is near the viewport, an outline is enough. */
  renderColumn: (column: Column, isNearViewport: boolean) => ReactNode;
}

/** Columns side by side that make room for the one that is being dragged. The children follow the last column. */
export function MovableColumns<Column extends { readonly id: string }>({
  ref,
  className,
  columns,
  drag,
  renderColumn,
  children,
  ...rest
}: MovableColumnsProps<Column>) {
  const { initialScroll, onScroll } = useKeptScroll(ref);
  const { first, last } = useVisibleColumns(ref, columns.length, initialScroll?.left);
  return (
    <div
      {...rest}
      ref={ref}
      onScroll={onScroll}
      className={classNames('MovableColumns', drag && 'MovableColumns--isDragging', className)}
    >
      {columns.map((column, index) => (
        <div
          key={column.id}
          className="MovableColumns__column"
          style={{ '--MovableColumns-shift': getShift(columns, index, drag) } as CSSProperties}
          data-group-id={column.id}
        >
          {renderColumn(column, index >= first && index <= last)}
        </div>
      ))}
      {children}
    </div>
  );
}

/** Returns by how many places a column moves to preview the drop of another one. */
function getShift(
  columns: readonly { readonly id: string }[],
  index: number,
  drag: ColumnDrag | null,
): number | undefined {
  if (!drag) return undefined;
  const from = columns.findIndex(({ id }) => id === drag.id);
  const to = columns.findIndex(({ id }) => id === drag.overId);
  if (from === -1 || to === -1) return 0;
  if (index === from) return to - from;
  return index >= Math.min(from, to) && index <= Math.max(from, to) ? Math.sign(from - to) : 0;
}
