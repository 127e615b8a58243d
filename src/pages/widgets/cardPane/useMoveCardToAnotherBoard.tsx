/*
 * Moves one card by calling the bulk move with a single id, then reports the result. On success,
 * the toast links to the target board and has a button that opens the moved card there, under the
 * id that the response gives it. On failure, the error is captured and shown in a toast, so
 * callers need no error handling of their own.
 */
import { useEffect, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { captureException } from '../../../model/utils/captureException';
import { useOwnExit } from '../../data/boards/ownExits';
import { useSyncCardsMoveToAnotherBoard } from '../../data/cards/useSyncCardsMoveToAnotherBoard';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useSyncContext } from '../../data/store/SyncContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { useRouterSelectBoard } from '../../navigation/routes/navigationHooks';
import { MovedToBoardLink } from '../boardIcon/MovedToBoardLink';

/**
 * An empty iterable gives an empty string instead of undefined.
 */
const getFirstId = ([id = '']: Iterable<string>) => id;

/** Moves the card to a section of another board and shows the outcome in a toast. The promise never rejects. */
export function useMoveCardToAnotherBoard(cardId: string, onMoved?: () => void) {
  const { formatMessage } = useI18n();
  const { read } = useSyncContext();
  const toasts = useMiniToastNotifications();
  const selectBoard = useRouterSelectBoard();
  const moveCards = useOwnExit(useSyncCardsMoveToAnotherBoard(), getFirstId);
  // A ref, because the value is read after an await, when a value from the render could be
  // outdated.
  const isMounted = useRef(false);
  useEffect(() => {
    // Set here and not just as the initial value: in development, React's Strict Mode runs the
    // cleanup and then the effect again, which would otherwise leave it false.
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);

  return useStableCallback(async (sectionId: string): Promise<void> => {
    const board = read().board.get(read().section.get(sectionId)?.boardId ?? '');
    // If the section or its board is not in the store, the call ends quietly, with no request, no
    // toast and no `onMoved`.
    if (!board) return;
    try {
      // The card to open is the one whose id differs from the id sent. If the response has none,
      // `moved` is undefined and the toast's button passes no task id along with the board.
      const moved = (await moveCards([cardId], sectionId)).find(({ id }) => id !== cardId);
      // The user may have opened another card while the request was running.
      if (isMounted.current) onMoved?.();
      const boardName = (
        <MovedToBoardLink key="boardName" board={board} onClick={() => selectBoard(board.id)} />
      );
      // Unlike `onMoved`, the toast does not depend on `isMounted`, so the user learns the outcome
      // even after closing the card.
      toasts.set({
        ...briefNotification('ACTION', formatMessage('CategoryPickerMenu.taskConverted', { boardName })),
        actionsId: ['open'],
        renderButton: () => formatMessage('_.buttons.open-task'),
        onActionClick: () => selectBoard(board.id, { taskId: moved?.id }),
      });
    } catch (error) {
      captureException(error);
      toasts.set(
        briefNotification(
          'ERROR',
          <RequestErrorMessage error={error} fallback="_.errors.unknown.error-occoured" />,
        ),
      );
    }
  });
}
