import { useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { ExternalProvider } from '../../../model/config/EXTERNAL_PROVIDERS';
import { captureException } from '../../../model/utils/captureException';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { RequestErrorMessage } from '../rest/RequestErrorMessage';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpRunningExternalImport, fetchSyncHttpStartExternalImport } from './integrationRequests';
import { useExternalConnection } from './useExternalConnection';
import { type ExternalJobResult, type JobTiming, useExternalJob } from './useExternalJob';

// How to poll an import that was started earlier, in milliseconds.
const DEFAULT_POLLING_INTERVAL = 1000;
const DEFAULT_POLLING_TIMEOUT = 90_000;

export interface ExternalImport {
  readonly provider: ExternalProvider;
  /** "connecting" while the user signs in to the provider in the browser. */
  readonly phase: 'connecting' | 'importing';
}

/**
 * Imports the boards of a third-party task service into a workspace, one provider at a time. `onStart` is called
 * once the service has begun. From then on the import goes on even if the user leaves the screen.
 */
export function useSyncExternalImport(onStart?: () => void) {
  const toasts = useMiniToastNotifications();
  const { connect, abort } = useExternalConnection();
  const { waitForResult } = useExternalJob();
  const start = useServiceRequest(fetchSyncHttpStartExternalImport);
  const findRunning = useServiceRequest(fetchSyncHttpRunningExternalImport);
  const [running, setRunning] = useState<ExternalImport | null>(null);
  const isBusy = useRef(false);

  const run = async (work: () => Promise<ExternalJobResult>) => {
    if (isBusy.current) return;
    isBusy.current = true;
    try {
      const result = await work();
      if (result === 'error') toasts.set({ ...errorNotification(), yieldsToNext: true });
      if (result !== 'success') return;
      toasts.set(briefNotification('ACTION', <FormattedMessage id="useSyncExternalImport.import-success" />));
    } catch (error) {
      captureException(error);
      toasts.set({ ...errorNotification(<RequestErrorMessage error={error} />), yieldsToNext: true });
    } finally {
      isBusy.current = false;
      setRunning(null);
    }
  };

  /** The service may need longer than it has estimated. */
  const waitForImport = async (taskId: string, timing: JobTiming): Promise<ExternalJobResult> => {
    const result = await waitForResult(taskId, timing);
    if (result !== 'timeout') return result;
    const { task_id } = await findRunning();
    // Otherwise the import has ended since the last request for its result.
    return task_id === taskId ? waitForImport(taskId, timing) : waitForResult(taskId, timing);
  };

  const importFrom = useStableCallback((provider: ExternalProvider, spaceId: string) =>
    run(async () => {
      setRunning({ provider, phase: 'connecting' });
      const connection = await connect(provider);
      if (connection !== 'success') return connection;
      setRunning({ provider, phase: 'importing' });
      const job = await start({ provider, spaceId });
      onStart?.();
      return waitForImport(job.task_id, {
        interval: job.polling_interval * 1000,
        timeout: job.total_timeout * 1000,
      });
    }),
  );

  /** Continues to show an import that was started before this screen opened. */
  const resume = useStableCallback(async () => {
    const { task_id, provider } = await findRunning().catch(() => ({}) as never);
    if (!task_id || !provider) return;
    await run(() => {
      setRunning({ provider, phase: 'importing' });
      return waitForImport(task_id, { interval: DEFAULT_POLLING_INTERVAL, timeout: DEFAULT_POLLING_TIMEOUT });
    });
  });

  return { running, importFrom, resume, abortConnection: abort };
}
