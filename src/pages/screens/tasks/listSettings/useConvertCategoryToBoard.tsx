/*
 * Runs the conversion of a list and reports its outcome in a toast. On success it opens the board;
 * on failure the toast depends on whether the service may have done the work anyway. The
 * navigation and the toasts come from app-wide hooks, so they don't depend on the dialog that
 * started the conversion.
 */
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { NetworkOfflineError } from '../../../../model/errors/NetworkOfflineError';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { captureException } from '../../../../model/utils/captureException';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncConvertCategoryToBoard } from '../../../data/boards/useSyncConvertCategoryToBoard';
import { isConnectionError, RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { useSyncConnectivityContext } from '../../../data/store/SyncConnectivityContext';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import type { MiniToastNotificationSpec } from '../../../kit/toasts/MiniToastNotificationSpec';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { useRouterSelectBoard } from '../../../navigation/routes/navigationHooks';

/** Turns a list into a board and opens that board, even if the caller has been unmounted meanwhile. */
export function useConvertCategoryToBoard(categoryId: string, onEnd: () => void) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();
  const connectivity = useSyncConnectivityContext();
  const convertCategoryToBoard = useSyncConvertCategoryToBoard();
  const selectBoard = useRouterSelectBoard();
  const [isConverting, setIsConverting] = useState(false);

  // Separates a certain failure from an unclear one. Starting offline, or an error that is not
  // about the connection, gives a brief error. If the app was online and the connection then
  // broke, the toast offers a reload.
  const createErrorToast = (error: unknown, wasOnline: boolean): MiniToastNotificationSpec => {
    const mayHaveArrived = wasOnline && !(error instanceof NetworkOfflineError);
    if (!mayHaveArrived || !isConnectionError(error)) {
      return briefNotification(
        'ERROR',
        <RequestErrorMessage error={error} fallback="_.errors.unknown.error-occoured" />,
      );
    }
    // Only the response may have been lost, in which case the board exists.
    return {
      ...errorNotification(formatMessage('TasksToolBarSettings.timeoutError')),
      actionsId: ['refresh'],
      renderButton: () => formatMessage('_.buttons.refresh'),
      // A full reload fetches the data anew, which reveals the board if it was created.
      onActionClick: () => location.reload(),
    };
  };
  const convert = async (spaceRecord: SpaceRecord) => {
    // Tracked on confirmation, so failed conversions count as well.
    analytics?.track('convert_to_board_confirmed', { extra_str1: spaceRecord.id });
    // Must be taken before the request, because the connection may have changed by the time the
    // error is handled.
    const wasOnline = connectivity.getIsOnline();
    setIsConverting(true);
    try {
      const board = await convertCategoryToBoard({ spaceRecord, categoryId });
      // If no board is returned, the current view stays open.
      if (board) selectBoard(board.id);
      toasts.set(briefNotification('ACTION', formatMessage('TasksToolBarSettings.categoryConverted')));
    } catch (error) {
      captureException(error);
      toasts.set(createErrorToast(error, wasOnline));
    } finally {
      // Runs after success and failure alike, so the caller's dialog is released in both cases.
      setIsConverting(false);
      onEnd();
    }
  };
  // Callers get no promise to wait for. Request errors have already been caught and shown, and the
  // end is signalled through `onEnd`.
  return { isConverting, convert: (space: SpaceRecord) => void convert(space) };
}
