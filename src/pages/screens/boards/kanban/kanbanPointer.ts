import type { RefObject } from 'react';
import type { DragAreaProps } from '../../../kit/drag/DragArea';
import { isBesideView, type Point } from '../../../kit/drag/findUnderPointer';
import { scrollNearSides } from '../../../kit/drag/scrollNearEdges';
import { closestColumn, findColumnPlace } from '../../../widgets/columns/findColumnPlace';
import type { ColumnPlace } from '../../../widgets/columns/MultiColumnGroup';
import { scrollColumns } from '../../../widgets/columns/scrollColumns';
import type { BoardDrag, CardDrag } from '../useBoardDrag';

/** Up to this many pixels below a column, the pointer still aims at the column's end. */
const END_OF_COLUMN_MARGIN = 64;

/** Returns the props of the board's `DragArea` that find the target under the pointer and scroll near the edges. */
export function getKanbanPointerProps(
  view: RefObject<HTMLElement | null>,
  { drag, onCardOver, onSectionOver }: BoardDrag,
  getSectionId: (cardId: string) => string | undefined,
): Pick<DragAreaProps, 'onPoint' | 'onFrame'> {
  return {
    onPoint(point) {
      if (!view.current || !drag) return;
      const isBeside = isBesideView(view.current, point);
      if (drag.type === 'section') {
        onSectionOver(isBeside ? null : (closestColumn(view.current, point)?.dataset.groupId ?? null));
      } else {
        onCardOver(isBeside ? null : findCardPlace(view.current, point, drag, getSectionId(drag.id)));
      }
    },
    onFrame(point, elapsed) {
      const scroll = drag?.type === 'card' ? scrollColumns : scrollNearSides;
      if (view.current) scroll(view.current, point, elapsed);
    },
  };
}

function findCardPlace(view: Element, point: Point, drag: CardDrag, sourceId?: string): ColumnPlace | null {
  const column = closestColumn(view, point);
  const groupId = column?.dataset.groupId;
  const section = column?.firstElementChild;
  if (groupId === undefined || !section || isOverAddSection(view, point)) return null;
  const y = Math.min(point.y, view.getBoundingClientRect().bottom);
  const isInFreeArea = y > section.getBoundingClientRect().bottom + END_OF_COLUMN_MARGIN;
  // A single card that is dropped in the free area below another section goes to its top.
  if (isInFreeArea && drag.cardIds.size === 1 && groupId !== sourceId) return { groupId, index: 0 };
  // The column's cards may not be rendered yet after a fast scroll.
  return findColumnPlace(view, point, drag.id) ?? { groupId, index: 0 };
}

function isOverAddSection(view: Element, { x, y }: Point): boolean {
  const box = view.querySelector('.AddSection')?.getBoundingClientRect();
  return !!box && x >= box.left && x <= box.right && y >= box.top && y <= box.bottom;
}
