/*
 * Lets the user pick a new place for a card in up to three steps: the sections of its own board,
 * then the other boards of the workspace, then the sections of the chosen board. `tab` holds the
 * current step and `targetBoardId` links the second step to the third. The first step closes the
 * dialog with the chosen section as its result and leaves the move to the caller. The last step
 * awaits `onMoveToAnotherBoard` itself and closes without a result, so the caller can't mistake it
 * for a move within the board.
 */
import { useAtomValue } from 'jotai';
import { ChevronRight } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { captureException } from '../../../../model/utils/captureException';
import { boardSelectors } from '../../../data/boards/boardSelectors';
import { useSpaceBoards } from '../../../data/boards/useSpaceBoards';
import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import { CardMenuBodyTab, CardMenuHeaderTab, CardMenuTab } from '../../../kit/menus/cardMenu/CardMenuTab';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { BackdropModal, type BackdropModalProps } from '../../../kit/modals/BackdropModal';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../kit/utils/clickIgnore';
import { BoardEmoji } from '../../boardIcon/BoardName';
import { PickerFrame, PickerRows } from '../../moveToList/PickerFrame';
import { PickerRow } from '../../moveToList/PickerRow';
import { useChoiceTab } from '../../moveToList/useChoiceTab';

interface MoveSectionMenuProps {
  /** The card's section. The other sections of its board are offered. */
  initialSectionId: string;
  /** If set, the other boards of the workspace are offered too. It must show its own errors. */
  onMoveToAnotherBoard?: ((sectionId: string) => Promise<unknown>) | undefined;
  /** Has a result only if another section of the same board was chosen. */
  onClose: (result?: { sectionId: string }) => void;
}

export type MoveSectionModalProps = MoveSectionMenuProps & Pick<BackdropModalProps, 'isVisible' | 'fromRef'>;

/** The dialog for choosing the section, or the board and section, to move a card to. */
export function MoveSectionModal({ isVisible, fromRef, ...menuProps }: MoveSectionModalProps) {
  // The close handler is wrapped so that nothing the modal might pass along is taken for a chosen
  // section.
  return (
    <BackdropModal
      preventPointerDown
      className={CARD_CLICK_IGNORE_CLASSNAME}
      isVisible={isVisible}
      fromRef={fromRef}
      onClose={() => menuProps.onClose()}
    >
      <MoveSectionMenu {...menuProps} />
    </BackdropModal>
  );
}

/**
 * Starts from the section ID alone and derives the board, its sections and its workspace from it,
 * which is why later lookups have to cope with a missing `ownBoard`.
 */
function MoveSectionMenu({ initialSectionId, onMoveToAnotherBoard, onClose }: MoveSectionMenuProps) {
  const { formatMessage } = useI18n();
  const ownBoard = useAtomValue(boardSelectors.bySectionId(initialSectionId));
  const ownSections = useSyncSectionsByBoard(ownBoard?.id);
  const [space] = useSpaceBoards(ownBoard?.spaceId);
  // In a workspace with boards A, B and C, a card on B is offered A and C. The list stays empty
  // without a handler or while the board or workspace is unknown, and an empty list also hides the
  // entry that leads to the other two steps.
  const boards =
    ownBoard && onMoveToAnotherBoard && space ? space.boards.filter(({ id }) => id !== ownBoard.id) : [];

  const [tab, setTab] = useState<'initial' | 'boards' | 'sections'>('initial');
  // Null until a board is picked in the second step.
  const [targetBoardId, setTargetBoardId] = useState<string | null>(null);
  const [isMoving, setIsMoving] = useState(false);

  // Moves the card to a section of another board. The dialog stays open while the move is pending,
  // and the busy flag is handed to the section tab for that time.
  const confirm = async (sectionId: string) => {
    setIsMoving(true);
    try {
      await onMoveToAnotherBoard?.(sectionId);
      // Reached only if the move succeeded, because a rejection jumps to the catch block.
      onClose();
    } catch (error) {
      // The error is reported but not shown, since the handler is expected to have told the user
      // already.
      captureException(error);
    }
    // Runs after success and failure alike, as the catch block doesn't rethrow. After a failed
    // move the section tab is still there and usable for another try.
    setIsMoving(false);
  };
  const moveText = formatMessage('_.boardAutomations.action.dropdown.move-to');
  // The hook is called on each render, whichever tab is active, because hooks can't be
  // conditional. The sections it lists are those of `targetBoardId`.
  const sectionTab = useChoiceTab({
    label: 'sections',
    title: moveText,
    choices: useSyncSectionsByBoard(targetBoardId),
    isBusy: isMoving,
    onBack: () => setTab('boards'),
    // `void` drops the promise on purpose: `confirm` catches a failed move itself.
    onConfirm: ({ id }) => void confirm(id),
  });

  return (
    <PickerFrame active={tab}>
      <CardMenuTab label="initial">
        <CardMenuHeaderTab title={formatMessage('_.section')} />
        <CardMenuBodyTab
          render={() => (
            <PickerRows takesFocus>
              {ownSections.map(({ id, name }) => (
                <PickerRow
                  key={id}
                  name={name}
                  selected={id === initialSectionId}
                  onClick={() => onClose(id === initialSectionId ? undefined : { sectionId: id })}
                />
              ))}
              {boards.length > 0 && (
                <DropdownMenuItem withDivider withArrow onClick={() => setTab('boards')}>
                  {moveText}
                </DropdownMenuItem>
              )}
            </PickerRows>
          )}
        />
      </CardMenuTab>
      <CardMenuTab label="boards">
        <CardMenuHeaderTab type="BACK" title={moveText} onClick={() => setTab('initial')} />
        <CardMenuBodyTab
          render={() => (
            <PickerRows takesFocus>
              {boards.map((board) => (
                <PickerRow
                  key={board.id}
                  name={board.name}
                  icon={<BoardEmoji board={board} />}
                  accessory={<ChevronRight className="rtl-mirror-icon u-small-icon" aria-hidden />}
                  onClick={() => {
                    // Set together with the tab, so the section step already has its board when it
                    // is first shown.
                    setTargetBoardId(board.id);
                    setTab('sections');
                  }}
                />
              ))}
            </PickerRows>
          )}
        />
      </CardMenuTab>
      {sectionTab}
    </PickerFrame>
  );
}
