/*
 * Renders the rows in the order of the prop and reports moves instead of applying them, so a row
 * changes place only when the owner passes a new order. A drag and an arrow key both end in move,
 * which decides whether the target is allowed; the keys go through step first, which also
 * announces the new position.
 */
import { closestCenter } from '@dnd-kit/core';
import { SortableContext, useSortable, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { GripVertical } from 'lucide-react';
import type { KeyboardEvent, ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../i18n/useI18n';
import { IconButton } from '../../kit/buttons/IconButton';
import { DragArea } from '../../kit/drag/DragArea';
import { announce } from '../../kit/utils/announce';
import { classNames } from '../../kit/utils/classNames';
import './SortableRows.css';

export interface SortableRow {
  readonly id: string;
  readonly name: string;
  /** The row can't be moved, and no row can take its place. */
  readonly isFixed?: boolean;
  readonly content: ReactNode;
}

interface SortableRowsProps {
  rows: readonly SortableRow[];
  /** Called when the row takes another row's place. */
  onMove: (id: string, targetId: string) => void;
}

/** A list whose rows are moved by dragging their handles, or with the arrow keys on them. */
export function SortableRows({ rows, onMove }: SortableRowsProps) {
  // A drop outside the rows has no target id, and a drop on the row itself or on a fixed row
  // changes nothing.
  const move = (id: string, targetId: string | undefined) => {
    const target = rows.find((row) => row.id === targetId);
    if (target && !target.isFixed && target.id !== id) onMove(id, target.id);
  };
  // ArrowUp on the third row arrives as index 1 and is announced as position 2. Past either end
  // there is no row at the index, so nothing is moved or announced.
  const step = ({ id, name }: SortableRow, targetIndex: number) => {
    const target = rows[targetIndex];
    if (!target || target.isFixed) return;
    move(id, target.id);
    announce(`${name}: ${targetIndex + 1}`);
  };
  return (
    <DragArea
      collisionDetection={closestCenter}
      onDragEnd={({ active, over }) => move(String(active.id), over ? String(over.id) : undefined)}
    >
      <SortableContext items={rows.map(({ id }) => id)} strategy={verticalListSortingStrategy}>
        <ul className="SortableRows">
          {rows.map((row, index) => (
            <Row key={row.id} row={row} onStep={(offset) => step(row, index + offset)} />
          ))}
        </ul>
      </SortableContext>
    </DragArea>
  );
}

function Row({ row, onStep }: { row: SortableRow; onStep: (offset: number) => void }) {
  const { id, name, isFixed = false, content } = row;
  const { formatMessage } = useI18n();
  const { node, setNodeRef, setActivatorNodeRef, listeners, transform, transition, isDragging } = useSortable(
    {
      id,
      disabled: isFixed,
    },
  );
  const moveWithKeys = (event: KeyboardEvent) => {
    const offset = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    if (!offset) return;
    event.preventDefault();
    // State that the owner sets in onMove is rendered before the next line, so the row is scrolled
    // into view at its new place and not at the old one.
    flushSync(() => onStep(offset));
    node.current?.scrollIntoView({ block: 'nearest' });
  };
  // The row follows only the vertical part of the drag, in whole pixels: a y of 12.6 gives 0 13px.
  // The offset is set through translate, so the transition has to name that property too.
  return (
    <li
      ref={setNodeRef}
      className={classNames('SortableRows__row', isDragging && 'SortableRows__row--isDragging')}
      style={{
        translate: transform ? `0 ${Math.round(transform.y)}px` : undefined,
        transition: transition?.replace('transform', 'translate'),
      }}
      aria-label={name}
    >
      <IconButton
        ref={setActivatorNodeRef}
        size="small"
        className="SortableRows__handle"
        aria-label={formatMessage('SectionsTooltip.move')}
        disabled={isFixed}
        onKeyDown={moveWithKeys}
        onPointerDown={(event) => listeners?.onPointerDown?.(event)}
      >
        <GripVertical className="u-small-icon" aria-hidden />
      </IconButton>
      {content}
    </li>
  );
}
