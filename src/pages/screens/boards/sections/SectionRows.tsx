/*
 * Lists a board's sections with controls to move, rename and archive them. Dragging and the arrow
 * keys both end in `moveSection`, which gets the ID of the moved section and the ID of the one
 * whose place it should take. Archiving goes from the row to the state of the list, which shows
 * one shared dialog for all rows and updates the section after a yes.
 */
import { closestCenter } from '@dnd-kit/core';
import { SortableContext, useSortable, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { Archive, GripVertical } from 'lucide-react';
import { type KeyboardEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../../i18n/useI18n';
import { SectionStatus } from '../../../../model/enums/SectionStatus';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useSyncSectionCardIds } from '../../../data/cards/useSyncSectionCardIds';
import { useSyncRepositionSection } from '../../../data/sections/useSyncRepositionSection';
import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import { useSyncUpdateSections } from '../../../data/sections/useSyncUpdateSections';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { IconButton } from '../../../kit/buttons/IconButton';
import { DragArea } from '../../../kit/drag/DragArea';
import { animateLayoutChanges } from '../../../kit/drag/dragDefaults';
import { announce } from '../../../kit/utils/announce';
import { classNames } from '../../../kit/utils/classNames';
import { SectionConfirmation } from './SectionConfirmation';
import { StoredSectionTitle } from './StoredSectionTitle';
import './SectionRows.css';

/** The board's sections as a list. A row moves by dragging, or with the arrow keys on its handle. */
export function SectionRows({ boardId, readonly }: { boardId: string; readonly: boolean }) {
  const sections = useSyncSectionsByBoard(boardId);
  const moveSection = useSyncRepositionSection(sections);
  const updateSections = useSyncUpdateSections();
  // The question shows while this ID is among `sections` and the list isn't readonly. It therefore
  // hides by itself when the section leaves the list or the user loses the right to edit.
  const [archivingId, setArchivingId] = useState<string | null>(null);
  /** Kept apart, because the question shows it until it has closed. */
  const [archivingCount, setArchivingCount] = useState(0);

  // `index` is the wanted position, counted from 0. A step beyond either end, such as -1 from the
  // first row, finds no target and does nothing.
  const moveTo = ({ id, name }: SectionRecord, index: number) => {
    const target = sections[index];
    if (!target) return;
    moveSection(id, target.id);
    // Screen readers hear the position counted from 1: moving up from index 2 gives index 1 and
    // announces 2.
    announce(`${name}: ${index + 1}`);
  };
  return (
    <DragArea
      collisionDetection={closestCenter}
      onDragEnd={({ active, over }) => over && moveSection(String(active.id), String(over.id))}
    >
      <SortableContext
        items={sections.map(({ id }) => id)}
        strategy={verticalListSortingStrategy}
        disabled={readonly}
      >
        <ul className="SectionRows">
          {sections.map((section, index) => (
            <DraggableSectionRow
              key={section.id}
              model={section}
              readonly={readonly}
              onStep={(step) => moveTo(section, index + step)}
              onArchive={(count) => {
                setArchivingId(section.id);
                // The count is a snapshot from the click. Declining or accepting clears the ID but
                // not this number, so the text doesn't change while the dialog closes.
                setArchivingCount(count);
              }}
            />
          ))}
        </ul>
      </SortableContext>
      <SectionConfirmation
        action={{ type: 'archiveSection', count: archivingCount }}
        isVisible={!readonly && sections.some(({ id }) => id === archivingId)}
        onDecline={() => setArchivingId(null)}
        onAccept={() => {
          // Hides the question first. `archivingId` keeps its value from this render, so the
          // update below still has its ID.
          setArchivingId(null);
          if (archivingId)
            updateSections([{ id: archivingId, key: 'status', value: SectionStatus.ARCHIVED }]);
        }}
      />
    </DragArea>
  );
}

interface DraggableSectionRowProps {
  model: SectionRecord;
  readonly: boolean;
  /**
   * Gets -1 for up and 1 for down.
   */
  onStep: (step: number) => void;
  /**
   * Asks for the confirmation and passes the number to show in it. The row doesn't archive
   * anything itself.
   */
  onArchive: (cardCount: number) => void;
}

function DraggableSectionRow({ model, readonly, onStep, onArchive }: DraggableSectionRowProps) {
  const { formatMessage } = useI18n();
  // Escape in the title returns the focus here. A readonly list has no handle, but its titles
  // can't be edited either.
  const handle = useRef<HTMLButtonElement>(null);
  const { canArchiveCards } = useTeamBoardPermissions(useSyncQueryModelById('board', model.boardId));
  // Archiving a section with cards needs `canArchiveCards`. With 0 cards the button works without
  // it, unless the list is readonly.
  const cardCount = useSyncSectionCardIds(model.id).length;
  // The listeners go on the whole row, so dragging isn't limited to the handle. The style below
  // sets `translate` instead of `transform`, so the property name in the transition has to be
  // swapped as well, or the movement wouldn't animate. The horizontal offset is dropped and the
  // vertical one rounded: y = 12.6 gives '0 13px'.
  const { node, setNodeRef, listeners, transform, transition, isDragging } = useSortable({
    id: model.id,
    animateLayoutChanges,
  });
  const moveWithKeys = (event: KeyboardEvent) => {
    // Other keys give `undefined` and keep their normal behaviour.
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    if (!step) return;
    // Keeps the arrow key from also scrolling the list.
    event.preventDefault();
    // Renders the new order before the row is scrolled into view. Otherwise its old position would
    // be measured.
    flushSync(() => onStep(step));
    node.current?.scrollIntoView({ block: 'nearest' });
  };
  return (
    <li
      {...listeners}
      ref={setNodeRef}
      className={classNames('DraggableSectionRow', isDragging && 'DraggableSectionRow--isDragging')}
      style={{
        translate: transform ? `0 ${Math.round(transform.y)}px` : undefined,
        transition: transition?.replace('transform', 'translate'),
      }}
      aria-label={model.name}
    >
      {!readonly && (
        <IconButton
          ref={handle}
          size="small"
          className="DraggableSectionRow__handle"
          aria-label={formatMessage('SectionsTooltip.move')}
          onKeyDown={moveWithKeys}
        >
          <GripVertical className="u-small-icon" aria-hidden />
        </IconButton>
      )}
      <div className="DraggableSectionRow__title">
        <StoredSectionTitle model={model} isEditable={!readonly} onEscape={() => handle.current?.focus()} />
      </div>
      <IconButton
        aria-label={formatMessage('SectionMenu.archiveSection')}
        disabled={readonly || (cardCount > 0 && !canArchiveCards)}
        onClick={() => onArchive(cardCount)}
      >
        <Archive aria-hidden />
      </IconButton>
    </li>
  );
}
