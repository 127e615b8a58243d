import type { CollisionDetection } from '@dnd-kit/core';
import { minBy } from 'es-toolkit';
import { useMemo, useState } from 'react';
import {
  type ChecklistItemMove,
  moveChecklist,
  moveChecklistItem,
} from '../../data/checklists/checklistMoves';
import type { ChecklistWithItems } from '../../data/checklists/getCardChecklists';
import { useStoreWriter } from '../../data/store/useStoreWriter';
import type { DragAreaProps } from '../../kit/drag/DragArea';
import { findList, getDropMove, previewMove } from './checklistPlacement';

/**
 * Finds the row or header nearest to the pointer. The dragged element's own rectangle is of no use, because the
 * checklists collapse under it when a drag starts.
 */
const closestToPointer: CollisionDetection = ({ droppableRects, pointerCoordinates: pointer }) => {
  const closest =
    pointer && minBy([...droppableRects], ([, { top, height }]) => Math.abs(top + height / 2 - pointer.y));
  return closest ? [{ id: closest[0] }] : [];
};

/** Handles dragging checklists and items. Returns the lists to show, in which a dragged item is already moved. */
export function useCheckListDrag(storedLists: readonly ChecklistWithItems[]) {
  const writeChecklistMove = useStoreWriter(moveChecklist);
  const writeItemMove = useStoreWriter(moveChecklistItem);
  const [draggedId, setDraggedId] = useState<string | null>(null);
  const [preview, setPreview] = useState<ChecklistItemMove | null>(null);
  const lists = useMemo(() => previewMove(storedLists, preview), [storedLists, preview]);

  const source = draggedId === null ? undefined : findList(lists, draggedId);
  const draggedList = source?.checklist.id === draggedId ? source : undefined;
  const draggedItem = source?.items.find(({ id }) => id === draggedId);
  const end = () => {
    setDraggedId(null);
    setPreview(null);
  };

  const areaProps: DragAreaProps = {
    collisionDetection: closestToPointer,
    onDragStart: ({ active }) => setDraggedId(String(active.id)),
    onDragOver({ over }) {
      const move = draggedItem && over && getDropMove(lists, draggedItem.id, String(over.id));
      const target = move && findList(lists, move.checklistId);
      if (!move || !target || !source || target === source) return;
      // An item that arrives from below goes after the row that it meets, and one from above goes before it.
      const isFromBelow = lists.indexOf(target) < lists.indexOf(source) && over.id !== move.checklistId;
      setPreview({ ...move, index: move.index + Number(isFromBelow) });
    },
    onDragEnd({ over }) {
      end();
      if (!over) return;
      const move = draggedItem && getDropMove(lists, draggedItem.id, String(over.id));
      if (move) writeItemMove(move);
      const target = draggedList && findList(lists, String(over.id));
      if (target) writeChecklistMove({ id: draggedList.checklist.id, index: lists.indexOf(target) });
    },
    onDragCancel: end,
  };
  return { lists, draggedList, draggedItem, areaProps };
}
