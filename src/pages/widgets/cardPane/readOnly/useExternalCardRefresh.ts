/*
 * Runs the caller's refresh each time the window becomes visible and turns a failure into a toast.
 * Each run carries the abort signal of the effect that started it; hiding the window or unmounting
 * aborts that signal and removes the toast. The signal does not cancel the request, it only keeps
 * an outdated run from showing a toast or changing the loading state.
 */
import { useEffect, useState } from 'react';
import { logError } from '../../../../base/logError';
import { useI18n } from '../../../../i18n/useI18n';
import { useDocumentVisibility } from '../../../kit/hooks/useDocumentVisibility';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';

/**
 * A fixed id, so that the cleanup can remove the toast without having kept a reference to it.
 */
const TOAST_ID = 'externalCardRefresh';

/**
 * Calls `refresh` on mount and whenever the window becomes visible again, and offers a retry if it fails.
 * Returns whether it is running.
 */
export function useExternalCardRefresh(refresh: () => Promise<unknown>): boolean {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const isVisible = useDocumentVisibility();
  const [isLoading, setIsLoading] = useState(false);

  const load = useStableCallback(async (signal: AbortSignal) => {
    setIsLoading(true);
    try {
      await refresh();
    } catch (error) {
      logError(error, 'useExternalCardRefresh()');
      // The error has been logged by now, but a toast shown here would come after the cleanup that
      // should remove it.
      if (signal.aborted) return;
      toasts.set({
        ...errorNotification(formatMessage('_.cards.content-fetch-error')),
        id: TOAST_ID,
        // The failure lasts until the user tries again.
        leaves: undefined,
        actionsId: ['RETRY', 'DISMISS'],
        renderButton: (id) => formatMessage(id === 'RETRY' ? '_.buttons.retry' : '_.buttons.dismiss'),
        // The retry reuses the signal of the failed run, so it stays bound to the same effect. Any
        // other action does nothing here.
        onActionClick: (id) => void (id === 'RETRY' && load(signal)),
      });
    }
    // If the window is hidden and shown again during a slow request, two runs overlap. Only the
    // newer one may end the loading state, or the spinner would vanish too early.
    if (!signal.aborted) setIsLoading(false);
  });
  const removeToast = useStableCallback(() => toasts.delete(TOAST_ID));
  useEffect(() => {
    // A window that is hidden on mount loads nothing until it is shown, as the change of
    // `isVisible` runs the effect again.
    if (!isVisible) return;
    const controller = new AbortController();
    void load(controller.signal);
    return () => {
      controller.abort();
      removeToast();
    };
  }, [isVisible, load, removeToast]);
  return isLoading;
}
