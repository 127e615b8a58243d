import { useId, useRef, useState } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { captureException } from '../../../model/utils/captureException';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { RequestErrorMessage } from './RequestErrorMessage';

/**
 * Runs a dialog's request, one at a time. Success calls `onSuccess`; a failure shows a toast, and the dialog
 * stays open for another try.
 */
export function useDialogRequest(
  onSuccess: () => void,
  errorText: MessageId = '_.errors.unknown.please-try-again',
  /** Shown if another member has deleted what the dialog edits. */
  deletedText?: MessageId,
) {
  const toasts = useMiniToastNotifications();
  const toastId = useId();
  const [isBusy, setIsBusy] = useState(false);
  const isRunning = useRef(false);
  const run = async (request: () => Promise<unknown>) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setIsBusy(true);
    try {
      await request();
      toasts.delete(toastId);
      onSuccess();
    } catch (error) {
      captureException(error);
      const message = <RequestErrorMessage error={error} fallback={errorText} deletedText={deletedText} />;
      toasts.set({ ...errorNotification(message), id: toastId, yieldsToNext: true });
    } finally {
      isRunning.current = false;
      setIsBusy(false);
    }
  };
  return { isBusy, run };
}
