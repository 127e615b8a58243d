import type { Virtualizer } from '@tanstack/react-virtual';
import { clamp } from 'es-toolkit';
import type { RefObject } from 'react';
import type { DragAreaProps } from '../../../kit/drag/DragArea';
import { isBesideView, type Point } from '../../../kit/drag/findUnderPointer';
import { scrollNearEnds } from '../../../kit/drag/scrollNearEdges';
import type { BoardDrag } from '../useBoardDrag';
import type { TableRow } from './tableRows';

interface TablePointerOptions {
  view: RefObject<HTMLElement | null>;
  list: RefObject<HTMLElement | null>;
  rows: readonly TableRow[];
  sectionIds: readonly string[];
  virtualizer: Virtualizer<HTMLDivElement, Element>;
  boardDrag: BoardDrag;
}

/** Returns the props of the table's `DragArea` that find the target under the pointer and scroll near the edges. */
export function getTablePointerProps(
  options: TablePointerOptions,
): Pick<DragAreaProps, 'onPoint' | 'onFrame'> {
  const { view, list, rows, sectionIds, virtualizer, boardDrag } = options;
  const { drag, onCardOver, onSectionOver } = boardDrag;

  /** Finds the row by its layout position. The rows themselves may still be moving. */
  const findRow = ({ y }: Point) => {
    const { scrollMargin } = virtualizer.options;
    const top = list.current?.getBoundingClientRect().top ?? 0;
    const offset = clamp(y - top, 0, Math.max(0, virtualizer.getTotalSize() - 1)) + scrollMargin;
    const item = virtualizer.getVirtualItemForOffset(offset);
    const row = item && rows[item.index];
    return row && { row, isLowerHalf: offset > item.start + item.size / 2 };
  };

  return {
    onPoint(point) {
      if (!drag || !view.current) return;
      const isBeside = isBesideView(view.current, point);
      const found = isBeside ? undefined : findRow(point);
      if (drag.type === 'section') {
        // The rows show the order after the drop, but the target is named by the order before it.
        const shownOrder = rows.filter(({ type }) => type === 'section').map(({ id }) => id);
        const index = found ? shownOrder.indexOf(found.row.sectionId) : -1;
        onSectionOver(sectionIds[index] ?? null);
      } else if (!found) {
        onCardOver(null);
      } else if (found.row.id !== drag.id) {
        const { row, isLowerHalf } = found;
        const isBelow = row.type === 'card' && isLowerHalf;
        onCardOver({ groupId: row.sectionId, index: row.index + Number(isBelow) });
      }
    },
    onFrame(point, elapsed) {
      if (view.current) scrollNearEnds(view.current, point, elapsed);
    },
  };
}
