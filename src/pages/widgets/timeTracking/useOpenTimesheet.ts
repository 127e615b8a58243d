import { captureException } from '../../../model/utils/captureException';
import { useSyncCardTimesheet } from '../../data/timeTracking/useSyncCardTimesheet';
import { useReportTimesheetEdit } from '../../data/timeTracking/useTrackedTimeVersion';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { openModal } from '../../kit/modals/openModal';

/** Opens a card's timesheet. New entries are for the given person at first, and otherwise for the user. */
type OpenTimesheet = (cardId: string, fromElement: Element | null, personId?: string) => Promise<void>;

export function useOpenTimesheet(): OpenTimesheet {
  const fetchTimesheet = useSyncCardTimesheet();
  const reportEdit = useReportTimesheetEdit();
  return useStableCallback(async (cardId: string, fromElement: Element | null, personId?: string) => {
    // The request runs while the dialog's code loads.
    const initialDataPromise = fetchTimesheet(cardId);
    initialDataPromise.catch(captureException);
    const { EditTimesheetModal } = await import('./EditTimesheetModal');
    const result = await openModal(EditTimesheetModal, { cardId, fromElement, personId, initialDataPromise });
    if (result?.changed) reportEdit();
  });
}
