import { captureException } from '../../../model/utils/captureException';
import { useSyncCardTimesheet } from '../../data/timeTracking/useSyncCardTimesheet';
import { useReportTimesheetEdit } from '../../data/timeTracking/useTrackedTimeVersion';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { openModal } from '../../kit/modals/openModal';

/** Returns a function that opens a card's timesheet. */
export function useOpenTimesheet(): (cardId: string, fromElement: Element | null) => Promise<void> {
  const fetchTimesheet = useSyncCardTimesheet();
  const reportEdit = useReportTimesheetEdit();
  return useStableCallback(async (cardId: string, fromElement: Element | null) => {
    // The request runs while the dialog's code loads.
    const initialDataPromise = fetchTimesheet(cardId);
    initialDataPromise.catch(captureException);
    const { EditTimesheetModal } = await import('./EditTimesheetModal');
    const result = await openModal(EditTimesheetModal, { cardId, fromElement, initialDataPromise });
    if (result?.changed) reportEdit();
  });
}
