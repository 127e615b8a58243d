/*
 * Moves cards to a section of another board for the toolbar. It finds the board of the section,
 * waits for the move and then shows a toast with a link to that board, or an error toast. A failed
 * move doesn't reject the returned promise, so the caller may ignore it.
 */
import { useStore } from 'jotai';
import { useI18n } from '../../../../i18n/useI18n';
import { captureException } from '../../../../model/utils/captureException';
import { boardSelectors } from '../../../data/boards/boardSelectors';
import { useSyncCardsMoveToAnotherBoard } from '../../../data/cards/useSyncCardsMoveToAnotherBoard';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { useRouterSelectBoard } from '../../../navigation/routes/navigationHooks';
import { MovedToBoardLink } from '../../../widgets/boardIcon/MovedToBoardLink';

/** Returns a function that moves cards to a section of another board and shows the outcome in a toast. */
export function useMoveToAnotherBoard(): (cardIds: readonly string[], sectionId: string) => Promise<void> {
  const { formatMessage } = useI18n();
  // The store is read at the time of the call, which gives the current board without subscribing
  // the component to it.
  const atoms = useStore();
  const toasts = useMiniToastNotifications();
  const moveCards = useSyncCardsMoveToAnotherBoard();
  const selectBoard = useRouterSelectBoard();
  return async (cardIds, sectionId) => {
    // A section without a known board ends the call here, with neither a request nor a toast.
    const board = atoms.get(boardSelectors.bySectionId(sectionId));
    if (!board) return;
    try {
      await moveCards(cardIds, sectionId);
      const boardName = (
        <MovedToBoardLink key="boardName" board={board} onClick={() => selectBoard(board.id)} />
      );
      toasts.set(
        briefNotification('ACTION', formatMessage('CategoryPickerMenu.taskConverted', { boardName })),
      );
    } catch (error) {
      captureException(error);
      toasts.set(
        briefNotification(
          'ERROR',
          <RequestErrorMessage error={error} fallback="_.errors.unknown.error-occoured" />,
        ),
      );
    }
  };
}
