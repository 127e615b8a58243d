/*
 * Listens for ended downloads and shows a toast for each, loading the code of the toast when one
 * is needed.
 */
import { useEffect } from 'react';
import { logErrorBound } from '../../../base/logError';
import { LazyModule } from '../../kit/hooks/LazyModule';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { useStartObjects } from '../start/StartObjectsContext';

const toastModule = new LazyModule(() => import('./createDownloadToast'));

/** Says where each downloaded or exported file is. */
export function AppDownloads() {
  const { downloads } = useStartObjects();
  const toasts = useMiniToastNotifications();
  useEffect(
    () =>
      downloads.onEnd((download) => {
        // The catch covers a failed import as well as an error while creating the toast, so either
        // is logged and the listener stays registered for later downloads.
        toastModule
          .load()
          .then(({ createDownloadToast }) =>
            toasts.set(createDownloadToast(download, downloads.openFolder, toasts)),
          )
          .catch(logErrorBound('AppDownloads'));
      }),
    [downloads, toasts],
  );
  return null;
}
