/*
 * Renders a dropdown menu from which the user picks a target section for the selected cards. Rows
 * of the current board report to one callback and rows in the sub-menus of other boards to
 * another, because the toolbar carries out the two kinds of move differently. A pick doesn't call
 * onClose here, which is wired only to the close shortcut and to clicks outside, so the callbacks
 * themselves have to close the menu.
 */
import type { RefObject } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useSpaceBoards } from '../../../data/boards/useSpaceBoards';
import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../../../kit/keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../../kit/keys/useKeyboardShortcut';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { useOutSideClick } from '../../../kit/overlays/useOutSideClick';
import { BoardName } from '../../../widgets/boardIcon/BoardName';
import { PickerHeading } from '../../../widgets/moveToList/PickerHeading';
import { PickerRow } from '../../../widgets/moveToList/PickerRow';

/** The gap, in pixels, that lifts the menu from its button to just above the toolbar. */
const OFFSET = 18;

interface SectionChoices {
  board: BoardRecord;
  onSectionPick: (sectionId: string) => void;
  onMoveToAnotherBoard: (sectionId: string) => void;
}

interface CardMultiselectionSectionPickerProps extends SectionChoices {
  isVisible: boolean;
  fromRef: RefObject<HTMLElement | null>;
  onClose: () => void;
}

/** A menu of the board's sections, followed by a sub-menu for each other board of the workspace. */
export function CardMultiselectionSectionPicker({
  isVisible,
  fromRef,
  onClose,
  ...choices
}: CardMultiselectionSectionPickerProps) {
  // The shortcut is handed to the override inside the menu. Escape should first close the menu and
  // leave the selection mode on.
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, onClose);
  // This component stays mounted while the menu is hidden, and the toolbar's onClose clears
  // whichever popover is open. Without the condition, a click could therefore close a different
  // popover.
  useOutSideClick(fromRef, isVisible ? onClose : undefined);
  return (
    <DropdownMenu
      from={fromRef}
      isVisible={isVisible}
      position="top-start"
      offset={OFFSET}
      animationDelay={0}
    >
      <KeyboardShortcutsGlobalOverride shortcuts={[closeShortcut]}>
        <Items {...choices} />
      </KeyboardShortcutsGlobalOverride>
    </DropdownMenu>
  );
}

function Items({ board, onSectionPick, onMoveToAnotherBoard }: SectionChoices) {
  // The hook yields groups that each hold a list of boards, so they are joined before the current
  // board is dropped. With the boards A, B and C and the current board B, sub-menus appear for A
  // and C.
  const otherBoards = useSpaceBoards(board.spaceId)
    .flatMap(({ boards }) => boards)
    .filter(({ id }) => id !== board.id);
  return (
    <>
      <SectionRows boardId={board.id} onPick={onSectionPick} />
      {otherBoards.length > 0 && (
        <PickerHeading>
          <FormattedMessage id="_.boardAutomations.action.dropdown.move-to" />
        </PickerHeading>
      )}
      {otherBoards.map((other) => (
        <DropdownMenu.SubMenu key={other.id} id={other.id} label={<BoardName board={other} />}>
          <SectionRows boardId={other.id} onPick={onMoveToAnotherBoard} />
        </DropdownMenu.SubMenu>
      ))}
    </>
  );
}

/**
 * Serves the current board and the others alike; the caller's callback makes the difference. A
 * board without sections gives no rows.
 */
function SectionRows({ boardId, onPick }: { boardId: string; onPick: (sectionId: string) => void }) {
  return useSyncSectionsByBoard(boardId).map(({ id, name }) => (
    <PickerRow key={id} name={name} onClick={() => onPick(id)} />
  ));
}
