/*
 * Asks the service for an export of the report and tells the user by toast how that went. The
 * view's type selects one of two requests, each with the ids of the view's boards, a start date
 * and a grouping. Local edits are pushed first, and a guard lets only one export run at a time.
 */
import { useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { CustomViewType } from '../../../../model/enums/CustomViewType';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import { captureException } from '../../../../model/utils/captureException';
import { getCustomViewMetadata } from '../../../data/customViews/CustomViewMetadata';
import { calculateCompletedTasksCustomViewFromDate } from '../../../data/customViews/grouping/groupCompletedCards';
import { calculateTimeTrackerCustomViewFromDate } from '../../../data/customViews/grouping/groupTrackedTime';
import {
  fetchSyncHttpCardTimeTrackerExport,
  fetchSyncHttpExportCompletedCards,
} from '../../../data/customViews/reportRequests';
import { useCustomViewBoards } from '../../../data/customViews/useGroupingInput';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { useServiceRequest } from '../../../data/rest/useServiceRequest';
import { useSyncContext } from '../../../data/store/SyncContext';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';

/** Has the service mail a report to the user. */
export function useExportReport(customView: CustomViewRecord) {
  const boards = useCustomViewBoards(customView);
  const { pushEdits } = useSyncContext();
  const toasts = useMiniToastNotifications();
  const exportCompleted = useServiceRequest(fetchSyncHttpExportCompletedCards);
  const exportTime = useServiceRequest(fetchSyncHttpCardTimeTrackerExport);
  const [isExporting, setIsExporting] = useState(false);
  // A ref changes at once, while `isExporting` is seen only after the next render. Two quick
  // clicks could both pass a check of the state.
  const isRunning = useRef(false);

  const request = () => {
    const { type, taskGrouping, timeTracker } = getCustomViewMetadata(customView) ?? {};
    const boardIds = boards.map(({ id }) => id);
    if (type === CustomViewType.TIME_TRACKING) {
      // Worked out at the time of the export, so a relative period ends where the clock stands
      // now.
      const [after, before] = calculateTimeTrackerCustomViewFromDate(customView, Date.now());
      return exportTime({ boardIds, after, before, viewType: timeTracker?.predicate ?? 'PEOPLE' });
    }
    // Any type but the time report ends up here. Only the grouping `person` maps to `PEOPLE`;
    // `time` or no stored grouping maps to `DUE_DATE`.
    return exportCompleted({
      boardIds,
      after: calculateCompletedTasksCustomViewFromDate(customView),
      viewType: taskGrouping?.predicate === 'person' ? CustomViewType.PEOPLE : CustomViewType.DUE_DATE,
    });
  };
  const exportReport = async () => {
    if (isRunning.current) return;
    isRunning.current = true;
    setIsExporting(true);
    try {
      // The service builds the report from its own data, so pending edits must arrive first. If
      // the push fails, no report is requested.
      await pushEdits();
      await request();
      toasts.set(
        briefNotification('ACTION', <FormattedMessage id="SettingsMenuDoneTasks.notifications.email-send" />),
      );
    } catch (error) {
      // The error is reported and shown but not thrown again, so the returned promise resolves and
      // callers need no catch.
      captureException(error);
      toasts.set(
        briefErrorNotification(<RequestErrorMessage error={error} fallback="_.auth.errors.unknown" />),
      );
    } finally {
      // Runs after success and failure alike; otherwise one failed export would block all later
      // ones.
      isRunning.current = false;
      setIsExporting(false);
    }
  };
  return { isExporting, exportReport };
}
