/*
 * Loads the board's activity page by page into the shared activity drawer, and lets the user
 * request an export. Paging runs only while the drawer is visible, and it starts from a fetch
 * function tied to the board and the language. Synced changes to cards refresh the list while it
 * is open. The export is independent of the list and reports its result as a toast.
 */
import { Download } from 'lucide-react';
import { useCallback, useEffect, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { captureException } from '../../../../model/utils/captureException';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import type { ActivityUpdate } from '../../../data/activity/ActivityUpdate';
import {
  fetchSyncHttpBoardActivity,
  fetchSyncHttpExportBoardActivity,
} from '../../../data/activity/activityRequests';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { type FetchPage, usePagedList } from '../../../data/rest/usePagedList';
import { useServiceRequest } from '../../../data/rest/useServiceRequest';
import { useSyncedChangeCount } from '../../../data/store/useSyncedChangeCount';
import { IconButton } from '../../../kit/buttons/IconButton';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { ActivityDrawer } from '../../../widgets/activity/ActivityDrawer';

interface BoardActivityDrawerProps {
  boardId: string;
  isVisible: boolean;
  close: () => void;
}

/** Lists what has happened on the board, newest first. */
export function BoardActivityDrawer({ boardId, isVisible, close }: BoardActivityDrawerProps) {
  const { formatMessage, locale } = useI18n();
  const analytics = useAnalytics();
  const fetchActivity = useServiceRequest(fetchSyncHttpBoardActivity);
  // The function keeps its identity until the board, the locale or the request function changes.
  // An inline function would be a new one on every render, and `usePagedList` would be handed a
  // different source each time.
  const fetchPage = useCallback<FetchPage<ActivityUpdate>>(
    (range, signal) => fetchActivity(boardId, { locale, ...range }, signal),
    [fetchActivity, boardId, locale],
  );
  // Null stands for "nothing to load" while the drawer is hidden, although the component stays
  // mounted.
  const { data, fetching, fetchError, canFetchMore, fetch, forceFetch, refresh } = usePagedList(
    isVisible ? fetchPage : null,
  );
  const changeCount = useSyncedChangeCount('card');
  // A count of 0 means there is nothing to catch up with, so the first opening doesn't refresh on
  // top of its own load. Changes that arrive while the drawer is hidden don't trigger a refresh;
  // the effect runs again when it becomes visible.
  useEffect(() => {
    if (isVisible && changeCount > 0) refresh();
  }, [isVisible, changeCount, refresh]);
  const { isExporting, startExport } = useExportBoardActivity(boardId);
  // The event is tied to visibility and not to mounting, so opening the drawer a second time is
  // tracked again.
  useEffect(() => {
    if (isVisible) analytics?.track('board_activity_opened', { extra_str1: boardId });
  }, [isVisible, boardId, analytics]);

  const exportText = formatMessage('_.buttons.export');
  return (
    <ActivityDrawer
      data={data}
      fetching={fetching}
      fetchError={fetchError}
      canFetchMore={canFetchMore}
      fetch={fetch}
      forceFetch={forceFetch}
      boardId={boardId}
      isVisible={isVisible}
      close={close}
      closeOnEscape
      accessory={
        <TooltipSmallInfo text={exportText} position="bottom">
          <IconButton aria-label={exportText} disabled={isExporting} onClick={() => void startExport()}>
            <Download aria-hidden />
          </IconButton>
        </TooltipSmallInfo>
      }
    />
  );
}

/** Asks the service to send the board's whole activity to the user by email. */
function useExportBoardActivity(boardId: string) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const exportActivity = useServiceRequest(fetchSyncHttpExportBoardActivity);
  const [isExporting, setIsExporting] = useState(false);
  // The button is disabled from here until the request has settled, which prevents a second export
  // in the meantime. A failed request is caught below, so the click handler can ignore the
  // promise.
  const startExport = async () => {
    setIsExporting(true);
    try {
      await exportActivity(boardId);
      toasts.set(briefNotification('ACTION', formatMessage('ActivityDrawer.export-started')));
    } catch (error) {
      captureException(error);
      toasts.set(errorNotification(<RequestErrorMessage error={error} />));
    } finally {
      // This runs after success and failure alike; otherwise an error would leave the button
      // disabled.
      setIsExporting(false);
    }
  };
  return { isExporting, startExport };
}
