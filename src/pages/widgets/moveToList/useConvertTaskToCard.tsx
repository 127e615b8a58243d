/*
 * Converts a task into a card in a chosen section and reports the outcome in a toast. `convert`
 * raises the busy flag, awaits the request, shows a toast whose button opens the card on its
 * board, and then calls `onConverted`. If the request fails, the error is captured and shown
 * instead and `onConverted` isn't called, so the caller can stay open for another try.
 */
import { useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { useI18n } from '../../../i18n/useI18n';
import type { SectionRecord } from '../../../model/records/SectionRecord';
import { captureException } from '../../../model/utils/captureException';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useSyncContext } from '../../data/store/SyncContext';
import { useSyncConvertTaskToCard } from '../../data/tasks/useSyncConvertTaskToCard';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { useRouterSelectBoard } from '../../navigation/routes/navigationHooks';
import { BoardName } from '../boardIcon/BoardName';

/** Turns a task into a card and shows the outcome in a toast. The request survives the caller's unmount. */
export function useConvertTaskToCard(taskId: string, onConverted: () => void) {
  const { formatMessage } = useI18n();
  const { read } = useSyncContext();
  const toasts = useMiniToastNotifications();
  const selectBoard = useRouterSelectBoard();
  const convertTaskToCard = useSyncConvertTaskToCard();
  // A retry reuses the ID, so the service recognises a request whose response was lost.
  const [cardId] = useState(() => createGlobalModelId('uuid4'));
  const [isConverting, setIsConverting] = useState(false);

  const showResult = (boardId: string) => {
    // Read when the request has finished, not while rendering, so the name comes from the store as
    // it is then. Without the board no toast appears, but `convert` still goes on to
    // `onConverted`.
    const board = read().board.get(boardId);
    if (!board) return;
    const boardName = <BoardName key="boardName" board={board} />;
    toasts.set({
      ...briefNotification('ACTION', formatMessage('CategoryPickerMenu.taskConverted', { boardName })),
      actionsId: ['open'],
      renderButton: () => formatMessage('_.buttons.open-task'),
      // The card's ID was created on this side and sent with the request, so nothing from the
      // response is needed to open the card.
      onActionClick: () => selectBoard(boardId, { taskId: cardId }),
    });
  };
  const convert = async ({ id: sectionId, boardId }: SectionRecord) => {
    setIsConverting(true);
    try {
      await convertTaskToCard({ taskId, sectionId, cardId });
      showResult(boardId);
      onConverted();
    } catch (error) {
      captureException(error);
      toasts.set(
        briefNotification(
          'ERROR',
          <RequestErrorMessage error={error} fallback="_.errors.unknown.error-occoured" />,
        ),
      );
    } finally {
      // Runs after success and failure alike, so a failed request doesn't leave the caller busy.
      setIsConverting(false);
    }
  };
  return { isConverting, convert };
}
