import { Check, Lock, ShoppingBasket, Users } from 'lucide-react';
import { type ReactNode, useId, useState } from 'react';
import { capitalize } from '../../../../base/capitalize';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { GroceryBoardRecord } from '../../../../model/records/GroceryBoardRecord';
import { captureException } from '../../../../model/utils/captureException';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import type { BoardKind } from '../../../data/boards/activeBoards';
import { canMemberLeave } from '../../../data/boards/boardPermissions';
import { useActiveBoard } from '../../../data/boards/useActiveBoard';
import { useSyncArchiveBoard } from '../../../data/boards/useSyncArchiveBoard';
import { useSyncJoinBoard } from '../../../data/boards/useSyncJoinBoard';
import { useSyncLeaveBoard } from '../../../data/boards/useSyncLeaveBoard';
import { useSyncArchiveGroceryBoard } from '../../../data/grocery/useSyncArchiveGroceryBoard';
import { useSyncJoinGroceryBoard } from '../../../data/grocery/useSyncJoinGroceryBoard';
import { useSyncLeaveGroceryBoard } from '../../../data/grocery/useSyncLeaveGroceryBoard';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { classNames } from '../../../kit/utils/classNames';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { SvgBoardMiniicon } from '../../../widgets/boardIcon/BoardIcon';
import { LeaveBoardModal } from '../../../widgets/members/memberConfirmations';
import './BrowseBoardItem.css';

interface RowProps<Board> {
  /** The board as the service listed it. It is in the store only while the user is a member. */
  board: Board;
  /** Called when the board can no longer be joined: it was archived, or it is private and was left. */
  onGone: () => void;
}

export function BrowseBoardItem({
  isFamilyBoard = false,
  ...props
}: RowProps<BoardRecord> & { isFamilyBoard?: boolean }) {
  const { board } = props;
  const join = useSyncJoinBoard();
  const leave = useSyncLeaveBoard();
  const archive = useSyncArchiveBoard();
  return (
    <BoardRow
      {...props}
      kind="board"
      icon={board.emoji || <SvgBoardMiniicon />}
      isPrivate={board.isPrivate}
      isSharedShown={isFamilyBoard}
      join={() => join(board.id)}
      leave={() => leave(board)}
      archive={() => archive(board)}
    />
  );
}

export function BrowseGroceryBoardItem(props: RowProps<GroceryBoardRecord>) {
  const { board } = props;
  const join = useSyncJoinGroceryBoard();
  const leave = useSyncLeaveGroceryBoard();
  const archive = useSyncArchiveGroceryBoard();
  return (
    <BoardRow
      {...props}
      kind="groceryBoard"
      icon={<ShoppingBasket />}
      isPrivate={false}
      isSharedShown
      join={() => join(board.id)}
      leave={() => leave(board.id)}
      archive={() => archive(board)}
    />
  );
}

interface BoardRowProps extends RowProps<BoardRecord | GroceryBoardRecord> {
  kind: BoardKind;
  icon: ReactNode;
  isPrivate: boolean;
  /** Marks the board if it has more than one member. */
  isSharedShown: boolean;
  join: () => Promise<unknown>;
  leave: () => Promise<unknown>;
  archive: () => Promise<unknown>;
}

function BoardRow({
  kind,
  board,
  icon,
  isPrivate,
  isSharedShown,
  join,
  leave,
  archive,
  onGone,
}: BoardRowProps) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const userId = useAuthUserDetailsSelector(['id'])?.id;
  const stored = useActiveBoard(kind, board.id);
  const nameId = useId();
  const [isConfirming, setIsConfirming] = useState(false);
  const [isLeaving, setIsLeaving] = useState(false);

  // A change of membership only arrives with the next sync, so the row is busy until the store shows it.
  const [awaitedState, setAwaitedState] = useState<boolean | null>(null);
  const isJoined = !!stored;
  if (awaitedState === isJoined) setAwaitedState(null);
  const isBusy = awaitedState !== null;

  const { members } = stored ?? board;
  const otherCount = Object.keys(members).filter((id) => id !== userId).length;
  const count = otherCount + Number(isJoined);

  async function change(request: () => Promise<unknown>, isGoneAfterwards = false) {
    setAwaitedState(!isJoined);
    // Otherwise a slow double click could leave the board that it has just joined.
    ignoreDoubleClick();
    try {
      await request();
      if (isGoneAfterwards) onGone();
    } catch (error) {
      captureException(error);
      setAwaitedState(null);
      toasts.set(errorNotification(<RequestErrorMessage error={error} />));
    }
  }

  function handleClick() {
    if (!isJoined) void change(join);
    else if (otherCount === 0) setIsConfirming(true);
    else if (!canMemberLeave(members, userId))
      toasts.set(errorNotification(formatMessage('BrowseBoardItem.error-sole-admin')));
    // The list no longer offers a private board that the user has left.
    else if (isPrivate) setIsLeaving(true);
    else void change(leave);
  }

  return (
    <div
      className={classNames(
        'BrowseBoardItem',
        (isBusy || isConfirming || isLeaving) && 'BrowseBoardItem--active',
      )}
    >
      <span className="BrowseBoardItem__icon" aria-hidden>
        {icon}
      </span>
      <div className="BrowseBoardItem__texts">
        <div className="BrowseBoardItem__name">
          <span id={nameId} className="u-cut" dir="auto" data-private="lipsum">
            {capitalize(board.name)}
          </span>
          {isPrivate && (
            <TooltipSmallInfo
              className="BrowseBoardItem__badge"
              text={formatMessage('_.privateIcon.tooltip', { newLine: <br /> })}
            >
              <Lock className="u-small-icon" role="img" aria-label={formatMessage('_.private')} />
            </TooltipSmallInfo>
          )}
          {isSharedShown && count > 1 && (
            <Users className="BrowseBoardItem__badge u-small-icon" aria-hidden />
          )}
        </div>
        <div className="BrowseBoardItem__details">
          {isJoined && (
            <>
              <span className="BrowseBoardItem__joined">
                <Check className="u-small-icon" aria-hidden />
                {formatMessage('_.joined')}
              </span>
              {' · '}
            </>
          )}
          {formatMessage(count === 1 ? 'BrowseBoardItem.member' : 'BrowseBoardItem.member.plural', { count })}
        </div>
      </div>
      <ButtonRounded
        className="BrowseBoardItem__button"
        theme={isJoined ? 'flat' : 'secondary'}
        spinnerSize="small"
        isLoading={isBusy}
        aria-describedby={nameId}
        onClick={handleClick}
      >
        {formatMessage(isJoined ? '_.buttons.leave' : '_.buttons.join')}
      </ButtonRounded>
      <ConfirmModal
        isVisible={isConfirming}
        headerElement={formatMessage('_.confirm-dialog.are-you-sure')}
        mainElement={formatMessage('BrowseBoardItem.archiveModal.content')}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.archive-board')}
        onDecline={() => setIsConfirming(false)}
        onAccept={() => {
          setIsConfirming(false);
          void change(archive, true);
        }}
      />
      <LeaveBoardModal
        isVisible={isLeaving}
        onCancel={() => setIsLeaving(false)}
        onConfirm={() => {
          setIsLeaving(false);
          void change(leave, true);
        }}
      />
    </div>
  );
}
