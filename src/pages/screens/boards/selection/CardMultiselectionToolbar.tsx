/*
 * Renders the toolbar of the selection mode together with the popovers that its buttons open. One
 * state value names the open popover, so no two are open at once. The selected cards and their
 * done state come from shared atoms, and changes go through the operations on the selection, the
 * move to another board or the My Day toggle. Editing needs at least one card and the right to
 * edit, whereas My Day only needs a card.
 */
import { useAtomValue } from 'jotai';
import {
  Archive,
  Calendar,
  Circle,
  CircleCheck,
  Columns3,
  Hash,
  Sunrise,
  Sunset,
  UserRoundPlus,
} from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { MyDayReferencedObjectType } from '../../../../model/enums/MyDayReferencedObjectType';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import {
  everySelectedIsDoneAtom,
  selectedCardsAtom,
  selectionAtom,
} from '../../../data/cardSelection/cardSelectionAtoms';
import { useSelectedCardsOperations } from '../../../data/cardSelection/useSelectedCardsOperations';
import { useMyDayToggle } from '../../../data/myDay/useMyDayToggle';
import { hasCardCheckboxes } from '../../../data/workspaces/hasCardCheckboxes';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { BatchToolbar, BatchToolbarButton } from '../../../widgets/viewLayout/BatchToolbar';
import { CardMultiselectionAssignee } from './CardMultiselectionAssignee';
import { CardMultiselectionDueDatePicker } from './CardMultiselectionDueDatePicker';
import { CardMultiselectionSectionPicker } from './CardMultiselectionSectionPicker';
import { CardMultiselectionTagPicker } from './CardMultiselectionTagPicker';
import { useMoveToAnotherBoard } from './useMoveToAnotherBoard';

const DELAY_SHOW_TOOLTIP = 400;

type Popover = 'assign' | 'dueDate' | 'section' | 'tags' | 'archive';

interface CardMultiselectionToolbarProps {
  board: BoardRecord;
  onDismiss: () => void;
}

/** Shows the number of selected cards and the actions that apply to all of them. */
export function CardMultiselectionToolbar({ board, onDismiss }: CardMultiselectionToolbarProps) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const space = useAtomValue(spaceSelectors.byBoardId(board.id));
  const { canEditCards, canArchiveCards } = useTeamBoardPermissions(board);
  // This is the size of the selection itself, while the cards below are the records found for it.
  // The two can differ briefly, for example when another member deletes a card, until
  // HiddenCardsDeselector removes its id.
  const count = useAtomValue(selectionAtom).size;
  const cards = useAtomValue(selectedCardsAtom);
  const cardIds = cards.map(({ id }) => id);
  const areAllDone = useAtomValue(everySelectedIsDoneAtom);
  const operations = useSelectedCardsOperations();
  // The promise of this function is dropped below with void. That hides no failed move, because
  // the function catches the error and reports it in a toast itself.
  const moveToAnotherBoard = useMoveToAnotherBoard();
  const myDay = useMyDayToggle(cardIds, MyDayReferencedObjectType.VELMO_CARD, 'multiselection');
  // Depends on the records and not on the count, so ids whose cards no longer exist don't keep the
  // buttons enabled.
  const isDisabled = cards.length === 0 || !canEditCards;

  // Every popover name needs an entry here, because both the button and its popover look up their
  // ref by that name. The ref tells the popover which button it belongs to.
  const buttons = {
    assign: useRef<HTMLButtonElement>(null),
    dueDate: useRef<HTMLButtonElement>(null),
    section: useRef<HTMLButtonElement>(null),
    tags: useRef<HTMLButtonElement>(null),
    archive: useRef<HTMLButtonElement>(null),
  };
  // The state is reset while rendering and not in an effect, so React renders again before it
  // shows a popover whose actions are disabled. The reset happens once, since the popover is null
  // in the repeated render. Without it, the popover would also reappear as soon as a card is
  // selected again.
  const [popover, setPopover] = useState<Popover | null>(null);
  // This also happens when the mode ends, or when another member removes the cards or the user's rights.
  if (popover && isDisabled) setPopover(null);
  const close = () => setPopover(null);
  // Wraps an action so that the popover closes first and the action then gets the same arguments.
  // Picking the section "shelf" thus runs close() and then updateSection('shelf'). The assignee
  // and due date popovers get their operations unwrapped and close through onClose.
  const closeAnd =
    <Values extends unknown[]>(act: (...values: Values) => void) =>
    (...values: Values) => {
      close();
      act(...values);
    };
  const togglePopover = (name: Popover) => {
    // Archiving needs a right of its own besides the right to edit. A member who has only the
    // latter can still press the button, and the toast then explains why no confirmation opens.
    if (name === 'archive' && !canArchiveCards) {
      toasts.set(briefNotification('ERROR', formatMessage('_.errors.archiveAdmin')));
    } else {
      // With "tags" open, another click on its button gives null and closes it, while a click on
      // the section button gives "section" and switches directly.
      setPopover(popover === name ? null : name);
    }
  };
  const toggleDone = () => {
    // Toggling twice would restore the first state, so the second half of a double click must not
    // count as another toggle.
    ignoreDoubleClick();
    void operations.toggleDone();
  };
  const toggleMyDay = () => {
    ignoreDoubleClick();
    myDay.toggle();
    // myDay still belongs to the render before the toggle. If isInMyDay is true here, the cards
    // have just been removed, which is why the messages look reversed.
    const message = formatMessage(
      myDay.isInMyDay
        ? 'CardMultiselectionToolbar.removedFromMyDay'
        : 'CardMultiselectionToolbar.addedToMyDay',
    );
    // Both messages use the same id, so toggling back and forth concerns one toast and not a new
    // one for each click.
    toasts.set({ ...briefNotification('ACTION', message), id: 'CardMultiselectionToolbar.myDay' });
  };

  // This is a plain function that returns an element. A component defined here would be a new type
  // in every render, and React would replace its button each time, which would lose the focus.
  const renderPopoverButton = (name: Popover, icon: ReactNode, text: MessageId) => (
    <BatchToolbarButton
      ref={buttons[name]}
      text={formatMessage(text)}
      aria-expanded={popover === name}
      disabled={isDisabled}
      onClick={() => togglePopover(name)}
    >
      {icon}
    </BatchToolbarButton>
  );
  // Uses the same state and the same name as the button, so aria-expanded and the visibility of
  // the popover agree.
  const getPopoverProps = (name: Popover) => ({ isVisible: popover === name, fromRef: buttons[name] });
  return (
    <>
      <BatchToolbar
        count={count}
        title={formatMessage(`CardMultiselectionToolbar.selection-title.${count === 1 ? 'one' : 'other'}`)}
        isDialogOpen={popover !== null}
        tooltipDelay={DELAY_SHOW_TOOLTIP}
        onDismiss={onDismiss}
      >
        {hasCardCheckboxes(space) && (
          <BatchToolbarButton
            text={formatMessage(
              `CardMultiselectionToolbar.pop-over.${areAllDone ? 'check-remove' : 'check'}`,
            )}
            disabled={isDisabled}
            onClick={toggleDone}
          >
            {areAllDone ? <Circle aria-hidden /> : <CircleCheck aria-hidden />}
          </BatchToolbarButton>
        )}
        {renderPopoverButton('assign', <UserRoundPlus aria-hidden />, '_.sharing.assign')}
        {renderPopoverButton(
          'dueDate',
          <Calendar aria-hidden />,
          'CardMultiselectionToolbar.pop-over.reminder',
        )}
        {renderPopoverButton(
          'section',
          <Columns3 aria-hidden />,
          'CardMultiselectionToolbar.pop-over.section',
        )}
        {renderPopoverButton('tags', <Hash aria-hidden />, 'CardMultiselectionToolbar.pop-over.tags')}
        <BatchToolbarButton
          text={formatMessage(
            `CardMultiselectionToolbar.pop-over.${myDay.isInMyDay ? 'myday-remove' : 'myday'}`,
          )}
          disabled={cards.length === 0}
          onClick={toggleMyDay}
        >
          {myDay.isInMyDay ? <Sunset aria-hidden /> : <Sunrise aria-hidden />}
        </BatchToolbarButton>
        {renderPopoverButton('archive', <Archive aria-hidden />, '_.buttons.archive')}
      </BatchToolbar>

      <CardMultiselectionAssignee
        {...getPopoverProps('assign')}
        boardId={board.id}
        cards={cards}
        updateOwners={operations.updateOwners}
        onClose={close}
      />
      <CardMultiselectionDueDatePicker
        {...getPopoverProps('dueDate')}
        cards={cards}
        onChange={operations.updateDueDate}
        onClose={close}
      />
      <CardMultiselectionSectionPicker
        {...getPopoverProps('section')}
        board={board}
        onSectionPick={closeAnd(operations.updateSection)}
        onMoveToAnotherBoard={closeAnd((sectionId) => void moveToAnotherBoard(cardIds, sectionId))}
        onClose={close}
      />
      <BackdropModal {...getPopoverProps('tags')} onClose={close}>
        <CardMultiselectionTagPicker
          boardId={board.id}
          cards={cards}
          onSave={closeAnd(operations.updateTags)}
          onClose={close}
        />
      </BackdropModal>
      <ConfirmModal
        {...getPopoverProps('archive')}
        headerElement={formatMessage('CardMultiselectionToolbar.archive.title')}
        mainElement={
          cards.length === 1
            ? formatMessage('CardMultiselectionToolbar.archive.body.one')
            : formatMessage('CardMultiselectionToolbar.archive.body.other', { count: cards.length })
        }
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.archive')}
        onDecline={close}
        onAccept={closeAnd(operations.archive)}
      />
    </>
  );
}
