import { useState } from 'react';
import { captureException } from '../../../model/utils/captureException';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { isDeletedError } from '../../data/updates/saveMerged';
import { briefErrorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

/**
 * Sends the changes of a timesheet, one at a time. `send` resolves to whether the change was saved. `onChange` is also
 * called when another member turns out to have deleted the entry.
 */
export function useTimesheetRequest(onChange: () => void) {
  const toasts = useMiniToastNotifications();
  const [isSending, setIsSending] = useState(false);
  const send = async (request: () => Promise<unknown>): Promise<boolean> => {
    if (isSending) return false;
    setIsSending(true);
    try {
      await request();
      onChange();
      return true;
    } catch (error) {
      captureException(error);
      toasts.set(briefErrorNotification(<RequestErrorMessage error={error} />));
      if (isDeletedError(error)) onChange();
      return false;
    } finally {
      setIsSending(false);
    }
  };
  return { send, isSending };
}
