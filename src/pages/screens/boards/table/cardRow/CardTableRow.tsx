/*
 * Renders a card's row in the table and decides what clicks, keys and presses on it mean. The
 * outer component looks up the card by id, and the inner one joins selection, renaming, dragging
 * and popups for it. The row element holds the event handlers, while the cells are left to the row
 * content, which gets the title and the callbacks as props. Controls inside the row stay out of
 * the click handling through a marker class that is checked before anything else happens.
 */
import { useDraggable } from '@dnd-kit/core';
import { useStore } from 'jotai';
import { type KeyboardEvent, type MouseEvent, memo, type PointerEvent, useRef, useState } from 'react';
import type { CardRecord } from '../../../../../model/records/CardRecord';
import { isMultiselectionAtom } from '../../../../data/cardSelection/cardSelectionAtoms';
import { useIsCardSelected } from '../../../../data/cardSelection/useIsCardSelected';
import { useSyncCardById } from '../../../../data/cards/useSyncCardById';
import { useSingleClick } from '../../../../kit/hooks/useSingleClick';
import { useStableCallback } from '../../../../kit/hooks/useStableCallback';
import { classNames } from '../../../../kit/utils/classNames';
import { hasIgnoreAncenster } from '../../../../kit/utils/clickIgnore';
import { getCardHTMLElementId } from '../../../../widgets/cards/getCardHTMLElementId';
import { isFromTile, useCardPopups } from '../../../../widgets/cards/useCardPopups';
import { useCheckCard } from '../../../../widgets/cards/useCheckCard';
import { useCheckOrSelectCard } from '../../../../widgets/cards/useCheckOrSelectCard';
import { useOpenCardDialog } from '../../../../widgets/cards/useOpenCardDialog';
import { commonCustomFieldStyles } from '../../../../widgets/customFields/editors/FieldFrame';
import { useBoardTable } from '../BoardTableContext';
import type { TableRowProps } from '../sections/TableRowSection';
import { CardTableRowContent } from './CardTableRowContent';
import { CardTableRowTitle } from './CardTableRowTitle';
import './CardTableRow.css';

interface CardTableRowProps extends TableRowProps {
  cardId: string;
  /** Whether this is the first card of its section. */
  isTop: boolean;
  /** Whether this is the placeholder of the card that is being dragged. */
  isDragging: boolean;
}

/** The row of a card. It subscribes to its own card, so that an edit re-renders just one row. */
export const CardTableRow = memo(function CardTableRow({ cardId, ...props }: CardTableRowProps) {
  const card = useSyncCardById(cardId);
  // While the card isn't in the store there is no row. The split also lets the hooks in Row rely
  // on a card that exists, since they can't be skipped by an early return.
  return card && <Row {...props} card={card} />;
});

/** A click opens the card, and a double click renames it. */
function Row({
  card,
  index,
  start,
  measure,
  isTop,
  isDragging,
}: Omit<CardTableRowProps, 'cardId'> & { card: CardRecord }) {
  const { id } = card;
  const { boardId, isEditable, selectCard, moveToTop, duplicateCard } = useBoardTable();
  const atoms = useStore();
  const isSelected = useIsCardSelected(id);
  // The drag node is the title's cell, which receives setNodeRef through titleRef. The row element
  // itself is taken by measure. Without edit rights dnd-kit returns no listeners, hence the
  // optional calls in startDrag.
  const { setNodeRef, listeners } = useDraggable({ id, disabled: !isEditable });
  const title = useRef<HTMLButtonElement>(null);
  // The title also checks isEditable, so losing the edit rights ends a running rename on screen
  // even though this stays true.
  const [isRenaming, setIsRenaming] = useState(false);
  const check = useCheckCard(id, 'board');
  const checkOrSelect = useCheckOrSelectCard(id, check);
  const openActivity = useStableCallback(() => selectCard(id, { activity: true }));
  const openDialog = useOpenCardDialog(id);
  const openUnlessDoubleClick = useSingleClick(() => selectCard(id));

  // An action left undefined isn't available: the first card of a section can't be moved to the
  // top, and a board without edit rights offers neither moving nor duplicating.
  const popups = useCardPopups({
    card,
    boardId,
    isEditable,
    isDragging,
    title,
    openActivity,
    updateChecked: check,
    moveToTop: isEditable && !isTop ? () => moveToTop(id) : undefined,
    duplicateCard: isEditable ? duplicateCard : undefined,
  });

  const handleClick = (event: MouseEvent) => {
    // Popups are React children of the row, so their events can bubble here although they happen
    // elsewhere in the page. Those and clicks on marked controls must not open or select the card.
    if (!isFromTile(event) || hasIgnoreAncenster(event.target)) return;
    // Browsers report a detail of 0 for a click made with the keyboard, 1 for a first mouse click
    // and 2 for the second of a double click.
    const isKeyPress = event.detail === 0;
    // These cases act at once, without waiting to see whether a second click follows. Shift is
    // passed on, so that selectCard can tell the click from a plain one.
    if (isKeyPress || event.shiftKey || atoms.get(isMultiselectionAtom)) {
      selectCard(id, { shiftKey: event.shiftKey });
    } else if (event.detail === 2 && isEditable) {
      // On an editable board, a double click arrives first with detail 1 and goes to
      // openUnlessDoubleClick, then with detail 2 and comes here. On a board that can't be edited,
      // the second click takes the opening path too.
      setIsRenaming(true);
    } else {
      openUnlessDoubleClick();
    }
  };
  const renameWithKeys = (event: KeyboardEvent) => {
    // F2 counts just when the focus is in the title's button. In another cell, or while that
    // button isn't mounted, the key keeps its normal effect.
    if (event.key !== 'F2' || !isEditable || !title.current?.contains(event.target as Node)) return;
    event.preventDefault();
    setIsRenaming(true);
  };
  const startDrag = (event: PointerEvent) => {
    // A press in an input has to place the caret or select text, so it must not start a drag.
    if (!(event.target as Element).matches('input')) listeners?.onPointerDown?.(event);
  };
  // aria-rowindex counts from 1, so index 0 becomes 2, which leaves 1 for a row above the list.
  // The offset from the top is set inline, as it differs for each row.
  return (
    <tr
      ref={measure}
      id={getCardHTMLElementId(id)}
      className={classNames(
        'CardTableRow',
        commonCustomFieldStyles.hoverableParent,
        isSelected && 'CardTableRow--isSelected',
        isDragging && 'CardTableRow--isDragging',
        popups.popup && 'CardTableRow--hasPopup',
      )}
      style={{ insetBlockStart: start }}
      aria-rowindex={index + 2}
      data-index={index}
      data-item-id={id}
      onClick={handleClick}
      onContextMenu={popups.openMenuAtPointer}
      onKeyDown={renameWithKeys}
      onPointerDown={startDrag}
    >
      <CardTableRowContent
        card={card}
        isDragging={isDragging}
        titleRef={setNodeRef}
        title={
          <CardTableRowTitle
            ref={title}
            card={card}
            isSelected={isSelected}
            isRenaming={isRenaming && isEditable}
            onRenamed={() => setIsRenaming(false)}
          />
        }
        isMenuOpen={popups.popup?.type === 'menu'}
        menuButton={popups.menuButton}
        onMenuClick={popups.toggleMenu}
        onCheckedChange={checkOrSelect}
        openActivity={openActivity}
        openTags={() => openDialog('tags')}
      />
      {popups.popups}
    </tr>
  );
}
