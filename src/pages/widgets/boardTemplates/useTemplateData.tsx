/*
 * Loads the templates in an effect that runs again for another workspace or a higher attempt
 * count. Each run owns an AbortController, whose signal discards late results and removes the
 * toast and the connectivity listener that a failed run left behind. A caller's `refetch` and a
 * restored connection both just raise the count, so they take the same path.
 */
import { useCallback, useEffect, useState } from 'react';
import type { BoardTemplates } from '../../data/boards/boardTemplateRequests';
import { useSyncBoardTemplates } from '../../data/boards/useSyncBoardTemplates';
import { isConnectionError, RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useSyncConnectivityContext } from '../../data/store/SyncConnectivityContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

const TOAST_ID = 'useTemplateData';

export interface TemplateData {
  /** Undefined until the first request has succeeded. */
  readonly templateData: BoardTemplates | undefined;
  readonly refetch: () => void;
}

/** Fetches the templates that a workspace can use. If the user is offline, it tries again once they are back. */
export function useTemplateData(spaceId: string, onError?: () => void): TemplateData {
  const { fetch } = useSyncBoardTemplates();
  const { set: setToast, delete: deleteToast } = useMiniToastNotifications();
  const connectivity = useSyncConnectivityContext();
  const [templateData, setTemplateData] = useState<BoardTemplates>();
  const [attempt, setAttempt] = useState(0);
  const reportError = useStableCallback(() => onError?.());
  // The updater form needs no dependencies, so the callback keeps its identity and doesn't restart
  // the effect that lists it.
  const refetch = useCallback(() => setAttempt((count) => count + 1), []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new attempt repeats the request
  useEffect(() => {
    const controller = new AbortController();
    const { signal } = controller;
    fetch(spaceId, signal).then(
      (data) => {
        if (!signal.aborted) setTemplateData(data);
      },
      (error) => {
        // A request that was replaced or outlived its component must not report an error.
        if (signal.aborted) return;
        reportError();
        setToast({ ...errorNotification(<RequestErrorMessage error={error} />), id: TOAST_ID });
        // The toast stays until the next attempt starts or the component unmounts.
        signal.addEventListener('abort', () => deleteToast(TOAST_ID));
        if (!isConnectionError(error)) return;
        const stopListening = connectivity.onConnectivityChange(({ isOnline, isSyncing }) => {
          // The refetch makes the effect clean up, which aborts this signal and thereby ends the
          // listening.
          if (isOnline && !isSyncing) refetch();
        });
        signal.addEventListener('abort', stopListening);
      },
    );
    return () => controller.abort();
  }, [spaceId, attempt, fetch, refetch, reportError, connectivity, setToast, deleteToast]);

  return { templateData, refetch };
}
