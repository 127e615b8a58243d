/*
 * Renders one archived board with a button that restores it. A click marks the board as restoring
 * in the parent, sends the request and then forces a sync. The request's success doesn't open the
 * board: the row watches the active boards and, once the board is among them, closes the menu and
 * navigates there. The row must therefore stay mounted until then.
 */
import { ShoppingBasket } from 'lucide-react';
import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { useI18n } from '../../../../i18n/useI18n';
import { captureException } from '../../../../model/utils/captureException';
import { useActiveBoard } from '../../../data/boards/useActiveBoard';
import type { ArchivedBoardItem } from '../../../data/boards/useArchivedBoards';
import { useSyncRestoreBoard } from '../../../data/boards/useSyncRestoreBoard';
import { useSyncRestoreGroceryBoard } from '../../../data/grocery/useSyncRestoreGroceryBoard';
import { useSyncConnectivityContext } from '../../../data/store/SyncConnectivityContext';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { getBoardUrl, getGroceryBoardUrl } from '../../../navigation/routes/urls';
import { BoardEmoji } from '../../../widgets/boardIcon/BoardName';
import { useSettingsMenu } from '../SettingsMenuContext';

interface BoardItemRowProps {
  item: ArchivedBoardItem;
  /** True while any board is being restored. */
  disabled: boolean;
  /**
   * True for this row's board alone. Its button shows the spinner and stays enabled, while the
   * buttons of the other rows are disabled.
   */
  isRestoring: boolean;
  onRestoringChange: (isRestoring: boolean) => void;
}

/** An archived board. Once restored, it opens as soon as it has arrived in the store. */
export function BoardItemRow({
  item: { kind, board },
  disabled,
  isRestoring,
  onRestoringChange,
}: BoardItemRowProps) {
  const { formatMessage } = useI18n();
  const { closeMenu } = useSettingsMenu();
  const navigate = useNavigate();
  // The current query string goes into the URL of the restored board.
  const { search } = useLocation();
  const toasts = useMiniToastNotifications();
  const connectivity = useSyncConnectivityContext();
  const restoreBoard = useSyncRestoreBoard();
  const restoreGroceryBoard = useSyncRestoreGroceryBoard();

  const restore = async () => {
    ignoreDoubleClick();
    // Set before the request, so that the buttons are locked while it runs. It isn't unset on
    // success, because the row still has to wait for the board.
    onRestoringChange(true);
    try {
      // The kind picks the request here, the lookup of the active board and the URL below. All
      // three must agree on it.
      await (kind === 'board' ? restoreBoard(board.id) : restoreGroceryBoard(board.id));
      // Asks for a sync now, since the row can only open the board after it has reached the active
      // boards.
      connectivity.forceSync();
    } catch (error) {
      captureException(error);
      toasts.set({ ...errorNotification(), yieldsToNext: true });
      // Only a failure ends the restoring state here, which enables the buttons again for another
      // attempt.
      onRestoringChange(false);
    }
  };

  // The hook comes first in the condition, so that it runs on every render. Requiring
  // `isRestoring` keeps the row from navigating to a board whose restoration wasn't started here.
  const hasArrived = !!useActiveBoard(kind, board.id) && isRestoring;
  // A stable function lets the effect below depend on it without running again whenever the
  // location or the board object changes.
  const open = useStableCallback(() => {
    closeMenu();
    void navigate(kind === 'board' ? getBoardUrl(search, board.id) : getGroceryBoardUrl(search, board.id));
  });
  useEffect(() => {
    // Runs after the render in which the board is first found, because navigating is a side effect
    // that must not happen during rendering.
    if (hasArrived) open();
  }, [hasArrived, open]);

  return (
    <CardMenuSectionItem
      icon={
        kind === 'board' ? (
          <BoardEmoji board={{ emoji: board.emoji ?? null }} />
        ) : (
          <ShoppingBasket aria-hidden />
        )
      }
      accessory={
        // The button stays during the request: without the focus on it, the menu would close.
        <ButtonInlineText
          aria-description={board.name}
          aria-busy={isRestoring || undefined}
          aria-disabled={isRestoring || undefined}
          disabled={disabled && !isRestoring}
          onClickOptions={{ stopPropagation: true }}
          onClick={() => !isRestoring && void restore()}
        >
          {isRestoring ? <LoadingSpinnerIcon /> : formatMessage('_.buttons.restore')}
        </ButtonInlineText>
      }
    >
      <bdi data-private="lipsum">{board.name}</bdi>
    </CardMenuSectionItem>
  );
}
