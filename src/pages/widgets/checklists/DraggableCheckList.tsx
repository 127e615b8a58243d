/*
 * Makes a stored checklist sortable, movable by key and open to new items, and leaves the display
 * to `CheckList`. A change of the view goes through `changeView`: an editor's is written to the
 * store and comes back with the record, while a viewer's stays in local state that is laid over
 * the record.
 */
import { useSortable } from '@dnd-kit/sortable';
import { CSS } from '@dnd-kit/utilities';
import { useState } from 'react';
import type { ChecklistWithItems } from '../../data/checklists/getCardChecklists';
import { useSyncUpdateCardChecklists } from '../../data/checklists/useSyncUpdateCardChecklists';
import { animateLayoutChanges } from '../../kit/drag/dragDefaults';
import { CheckList, type CheckListProps, type CheckListView } from './CheckList';
import { CheckListNewItem } from './CheckListNewItem';
import { moveByKey } from './moveByKey';

interface DraggableCheckListProps
  extends ChecklistWithItems,
    Pick<CheckListProps, 'sectionId' | 'readonly' | 'isDraggingItem' | 'onItemStep'> {
  /**
   * Opens the field for new items without a click.
   */
  isNew: boolean;
  /** True while any checklist is being dragged, which collapses all of them. */
  isSorting: boolean;
  /**
   * Gets -1 for a move up and 1 for a move down.
   */
  onStep: (id: string, step: -1 | 1) => void;
}

/** A checklist in the store, which is dragged by its header. */
export function DraggableCheckList({ isNew, isSorting, onStep, ...listProps }: DraggableCheckListProps) {
  const { checklist, sectionId, readonly } = listProps;
  const { id } = checklist;
  const updateChecklists = useSyncUpdateCardChecklists();
  const { setNodeRef, listeners, transform, transition, isDragging } = useSortable({
    id,
    disabled: readonly,
    animateLayoutChanges,
  });
  // The service refuses a viewer's edits, so their choices last only while the pane is open.
  const [ownView, setOwnView] = useState<Partial<CheckListView>>({});
  // The record keeps the flags as numbers, and anything but 0 is on. A viewer's choices are spread
  // last and therefore win: a stored `isCollapsed` of 1 with an own choice of false shows the
  // checklist open.
  const view = {
    isCollapsed: checklist.isCollapsed !== 0,
    hideCheckedItems: checklist.hideCheckedItems !== 0,
    ...(readonly && ownView),
  };
  const changeView = (key: keyof CheckListView, isOn: boolean) => {
    if (readonly) setOwnView({ ...ownView, [key]: isOn });
    else updateChecklists([{ id, key, value: Number(isOn) }]);
  };
  // `isSorting` affects only what is shown, so each checklist returns to its stored state after
  // the drag. The area for new items is hidden and not unmounted, which keeps an open field open.
  // The dragged checklist is transparent but still takes up its space.
  return (
    <CheckList
      {...listProps}
      hideCheckedItems={view.hideCheckedItems}
      isCollapsed={view.isCollapsed || isSorting}
      onViewChange={changeView}
      style={{
        transform: CSS.Translate.toString(transform),
        transition,
        opacity: isDragging ? 0 : undefined,
      }}
      headerProps={{
        ref: setNodeRef,
        ...(!readonly && { ...listeners, ...moveByKey((step) => onStep(id, step)) }),
      }}
    >
      {!readonly && (
        <div hidden={isSorting}>
          <CheckListNewItem
            checklist={checklist}
            sectionId={sectionId}
            isOpenAtFirst={isNew}
            onAdded={() => changeView('isCollapsed', false)}
          />
        </div>
      )}
    </CheckList>
  );
}
