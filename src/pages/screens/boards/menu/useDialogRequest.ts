import { type ReactNode, useRef, useState } from 'react';
import { logError } from '../../../../base/logError';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';

/**
 * Runs a dialog's request, one at a time. Success calls `onSuccess`; a failure shows a toast, and the dialog
 * stays open for another try.
 */
export function useDialogRequest(onSuccess: () => void, errorMessage?: ReactNode) {
  const toasts = useMiniToastNotifications();
  const [isBusy, setIsBusy] = useState(false);
  const isRunning = useRef(false);
  const run = async (request: () => Promise<unknown>) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setIsBusy(true);
    try {
      await request();
      onSuccess();
    } catch (error) {
      logError(error, 'useDialogRequest()');
      toasts.set(errorNotification(errorMessage));
    } finally {
      isRunning.current = false;
      setIsBusy(false);
    }
  };
  return { isBusy, run };
}
