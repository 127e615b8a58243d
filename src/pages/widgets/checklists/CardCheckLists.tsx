/*
 * Renders the checklists of one card in a shared drag area and turns key steps into stored moves.
 * `useCheckListDrag` takes the stored lists and returns the ones to show, which the rows, the
 * sortable ids and the key steps all work from. A step starts in a row or header, comes back
 * through `onItemStep` or `onStep`, and is written to the store. Whatever is being dragged is
 * drawn once more in the drag layer.
 */
import { SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { useAtomValue } from 'jotai';
import { memo, useLayoutEffect, useRef } from 'react';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import { cardChecklistSelectors } from '../../data/checklists/cardChecklistSelectors';
import { moveChecklist, moveChecklistItem } from '../../data/checklists/checklistMoves';
import { useStoreWriter } from '../../data/store/useStoreWriter';
import { snapCenterToCursorVertically } from '../../kit/drag/centerOnPointer';
import { DragArea } from '../../kit/drag/DragArea';
import { DragLayer } from '../../kit/drag/DragLayer';
import { measuringConfig } from '../../kit/drag/dragDefaults';
import { moveBetweenCheckboxes } from '../../kit/focus/moveBetweenCheckboxes';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { TaskItemCheckbox } from '../checkbox/TaskItemCheckbox';
import { SubTaskRow } from '../subTasks/SubTaskRow';
import { getCheckListItemElementId } from './CheckListItem';
import { getStepMove } from './checklistPlacement';
import { DraggableCheckList } from './DraggableCheckList';
import { useCheckListDrag } from './useCheckListDrag';
import { useStableIds } from './useStableIds';
import './CardCheckLists.css';

/** The checklists collapse when one is picked up, which moves the original away from the pointer. */
const OVERLAY_MODIFIERS = [snapCenterToCursorVertically];

interface CardCheckListsProps {
  cardId: string;
  sectionId: string | null;
  readonly: boolean;
  /** A checklist that the user has just created. It scrolls into view and opens its field for new items. */
  newChecklistId?: string | null | undefined;
}

/** All checklists of a card. Checklists and items are moved by dragging, or with Alt and the arrow keys. */
export const CardCheckLists = memo(function CardCheckLists({
  cardId,
  sectionId,
  readonly,
  newChecklistId,
}: CardCheckListsProps) {
  // While an item is dragged over another checklist, it can be listed there although its
  // `checklistId` still names the old one. `CheckList` recognises it by that difference.
  const { lists, draggedList, draggedItem, areaProps } = useCheckListDrag(
    useAtomValue(cardChecklistSelectors.withItemsByCardId(cardId)),
  );
  const ids = useStableIds(lists.map(({ checklist }) => checklist));
  const writeChecklistMove = useStoreWriter(moveChecklist);
  const writeItemMove = useStoreWriter(moveChecklistItem);

  // An item that changes its checklist is mounted anew, and would lose the focus.
  const itemToFocus = useRef<string | null>(null);
  // Has no dependency list, so it runs after each commit and finds the item in its new place. The
  // id is cleared even if no element was found, so that a later render can't pull the focus back.
  useLayoutEffect(() => {
    if (itemToFocus.current) document.getElementById(getCheckListItemElementId(itemToFocus.current))?.focus();
    itemToFocus.current = null;
  });
  const stepItem = useStableCallback(
    ({ id, checklistId }: { id: string; checklistId: string }, step: -1 | 1) => {
      // There is no move at either end, such as for the last item of the last checklist stepping
      // down.
      const move = getStepMove(lists, id, step);
      if (!move) return;
      // Within a checklist the row keeps its key and isn't mounted anew. The id is set before the
      // write, to be in place when the resulting commit runs the effect.
      if (move.checklistId !== checklistId) itemToFocus.current = id;
      writeItemMove(move);
    },
  );
  const stepChecklist = useStableCallback((id: string, step: -1 | 1) => {
    // With the ids A and B, moving B up gives index 0, which is written. Moving A up gives -1 and
    // B down gives 2; neither has an id, so nothing happens.
    const index = ids.indexOf(id) + step;
    if (ids[index]) writeChecklistMove({ id, index });
  });

  // Has to stay below the hooks, which must run in every render.
  if (lists.length === 0) return null;
  const isChecked = draggedItem?.status === CardCheckListItemStatus.CHECKED;
  // Undefined while nothing is dragged, which leaves the drag layer empty.
  const dragged = draggedItem ?? draggedList?.checklist;
  return (
    <DragArea {...areaProps} measuring={measuringConfig}>
      <SortableContext items={ids} strategy={verticalListSortingStrategy}>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: the keys move the focus between the controls inside */}
        <div className="CardCheckLists" onKeyDown={moveBetweenCheckboxes}>
          {lists.map(({ checklist, items }) => (
            <DraggableCheckList
              key={checklist.id}
              checklist={checklist}
              items={items}
              sectionId={sectionId}
              readonly={readonly}
              isNew={checklist.id === newChecklistId}
              isSorting={draggedList !== undefined}
              isDraggingItem={draggedItem !== undefined}
              onStep={stepChecklist}
              onItemStep={stepItem}
            />
          ))}
        </div>
      </SortableContext>
      <DragLayer modifiers={OVERLAY_MODIFIERS}>
        {dragged && (
          <SubTaskRow
            isLifted
            isChecked={isChecked}
            mark={draggedItem && <TaskItemCheckbox size="small" checked={isChecked} />}
          >
            <span dir="auto" data-private="lipsum">
              {draggedItem ? dragged.name : <b>{dragged.name}</b>}
            </span>
          </SubTaskRow>
        )}
      </DragLayer>
    </DragArea>
  );
});
