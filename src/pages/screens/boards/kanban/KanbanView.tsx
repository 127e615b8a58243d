/*
 * Renders a board as a row of sections and joins pointer drags, keyboard moves and the opened card
 * into one view. The filtered sections go to `MovableColumns`, whose `renderColumn` gives a full
 * column for those near the viewport or still needed, and an outline for the rest. Values that the
 * columns share travel through `KanbanContext`, while a focus request or opened card is passed
 * just to the column it concerns. The pointer and the keys act on the same `boardDrag` object.
 */
import { useAtomValue } from 'jotai';
import { type FocusEvent, useContext, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useMulticolumnLayout } from '../../../data/settings/userSettingsKeys';
import { useSyncContext } from '../../../data/store/SyncContext';
import { tagSelectors } from '../../../data/tags/tagSelectors';
import { DragArea } from '../../../kit/drag/DragArea';
import { MovableColumns } from '../../../widgets/columns/MovableColumns';
import { ScrollStatesContext } from '../../../widgets/viewLayout/scrollStates';
import type { BoardViewProps } from '../boardViews';
import { AddSection } from '../sections/AddSection';
import { useBoardDrag } from '../useBoardDrag';
import { useFilteredBoard } from '../useFilteredBoard';
import { useOpenedCard, useReturnToTile } from '../useOpenedCard';
import { KanbanContext, type KanbanSettings } from './KanbanContext';
import { KanbanDragOverlay } from './KanbanDragOverlay';
import { getKanbanPointerProps } from './kanbanPointer';
import { SectionOutline, SortableSection } from './Section';
import { useKanbanKeys } from './useKanbanKeys';

/** Shows the board's sections side by side. Only the columns and cards near the viewport are rendered. */
export function KanbanView({ board, selectCard }: BoardViewProps) {
  const { read } = useSyncContext();
  const { canUserEditBoard: isEditable } = useTeamBoardPermissions(board);
  const { filter, sections, allSections } = useFilteredBoard(board.id);
  const [layout] = useMulticolumnLayout();
  const possibleTags = useAtomValue(tagSelectors.byBoardId(board.id));
  const scrollStates = useContext(ScrollStatesContext);
  // Keeps its identity until one of these values changes, so a render caused by a drag step does
  // not by itself re-render the consumers of the context.
  const settings = useMemo(
    (): KanbanSettings => ({ isEditable, filter, layout, possibleTags, selectCard }),
    [isEditable, filter, layout, possibleTags, selectCard],
  );

  const view = useRef<HTMLDivElement>(null);
  const boardDrag = useBoardDrag({ allSections, filter, isEditable });
  const { drag, dndHandlers } = boardDrag;
  // At most one of the two is set. While a card is held over index 2 of a section, that section
  // gets the placeholder 2 and the other columns get 'elsewhere'. As long as the drag has no
  // place, they all get 'unmoved'.
  const cardDrag = drag?.type === 'card' ? drag : null;
  const sectionDrag = drag?.type === 'section' ? drag : null;
  // The lookup reads the store when it is called, not during this render, so it finds the section
  // in which the card is stored at that moment.
  const pointerProps = getKanbanPointerProps(view, boardDrag, (id) => read().card.get(id)?.sectionId);
  const keys = useKanbanKeys({ sections, filter, isEditable, boardDrag });
  const openedCard = useOpenedCard();
  useReturnToTile(view, openedCard?.itemId);

  const { isInUse, onFocus } = useColumnsInUse(openedCard?.groupId);
  // An outline has no tiles, so a column must be rendered in full, even out of view, before one of
  // its cards can take the focus or be shown as opened.
  const isNeeded = (id: string) =>
    isInUse(id) || id === drag?.id || id === keys.focusRequest?.groupId || id === openedCard?.groupId;

  // The browser resets the scroll position of an element that React moves within the document.
  const placedSections = useRef(sections);
  // A layout effect runs before the browser paints, so the columns are not seen jumping to the
  // top.
  useLayoutEffect(() => {
    // The effect also runs on mount and when only `scrollStates` changes. No column has moved
    // then.
    if (placedSections.current === sections) return;
    placedSections.current = sections;
    for (const column of view.current?.querySelectorAll<HTMLElement>('[data-group-id]') ?? []) {
      // A scroller that should be at 240 but stands at 0 was reset and goes back to 240. One that
      // kept its position is left alone, and a stored 0 needs no work.
      const top = scrollStates?.get(column.dataset.groupId ?? '')?.().top;
      const scroller = column.querySelector('.ColumnList');
      if (top && scroller?.scrollTop === 0) scroller.scrollTo({ top, behavior: 'instant' });
    }
  }, [sections, scrollStates]);

  return (
    <KanbanContext value={settings}>
      <DragArea
        {...dndHandlers}
        {...pointerProps}
        onDragStart={(event) => {
          // This prop replaces the `onDragStart` spread above, so the drag handler has to be
          // called from here.
          keys.forgetFocusRequest();
          dndHandlers.onDragStart(event);
        }}
      >
        <MovableColumns
          ref={view}
          className="KanbanView ColumnFrame__area"
          columns={sections}
          drag={sectionDrag}
          renderColumn={(section, isNearViewport) =>
            isNearViewport || isNeeded(section.id) ? (
              <SortableSection
                model={section}
                isDragging={section.id === sectionDrag?.id}
                draggedCardIds={cardDrag?.cardIds}
                placeholder={
                  cardDrag?.place
                    ? cardDrag.place.groupId === section.id
                      ? cardDrag.place.index
                      : 'elsewhere'
                    : 'unmoved'
                }
                focusRequest={keys.focusRequest?.groupId === section.id ? keys.focusRequest : null}
                openedCard={openedCard?.groupId === section.id ? openedCard : null}
              />
            ) : (
              <SectionOutline model={section} />
            )
          }
          onKeyDown={keys.onKeyDown}
          onFocus={onFocus}
        >
          {isEditable && <AddSection boardId={board.id} autoFocus={allSections.length === 0} />}
        </MovableColumns>
        <KanbanDragOverlay boardId={board.id} drag={drag} />
      </DragArea>
    </KanbanContext>
  );
}

/**
 * Tracks the columns that must stay mounted when they scroll out of view: the one that last had the focus,
 * and those whose quick-add bar may hold a draft. The opened card's column gets the focus when the pane closes.
 */
function useColumnsInUse(openedId: string | undefined) {
  // Only the next render reads this, which scrolling causes. A change of focus needs no render of its own.
  const [inUse] = useState(() => ({ focusedId: '', draftIds: new Set<string>() }));
  // An undefined ID is skipped, so the column of the last opened card is still remembered after
  // the pane closes.
  useEffect(() => {
    if (openedId !== undefined) inUse.focusedId = openedId;
  }, [inUse, openedId]);
  return {
    isInUse: (id: string) => id === inUse.focusedId || inUse.draftIds.has(id),
    onFocus({ target }: FocusEvent) {
      const id = target.closest<HTMLElement>('[data-group-id]')?.dataset.groupId;
      // Focus outside the columns keeps the previous one remembered.
      if (id === undefined) return;
      inUse.focusedId = id;
      // The text itself is not checked: focus in a text field is enough. IDs are not removed
      // again, so such a column stays mounted as long as the view does.
      if (target.matches('textarea, [contenteditable]')) inUse.draftIds.add(id);
    },
  };
}
