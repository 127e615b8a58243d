import { type ReactNode, useCallback } from 'react';
import { errorNotification } from './errorNotification';
import { useMiniToastNotifications } from './MiniToastNotificationsContext';

/** Returns a function that shows an error toast which disappears by itself. The message defaults to a general one. */
export function useErrorToast(): (message?: ReactNode) => void {
  const toasts = useMiniToastNotifications();
  return useCallback(
    (message) => toasts.set({ ...errorNotification(message), actionsId: [], autoDismiss: true }),
    [toasts],
  );
}
