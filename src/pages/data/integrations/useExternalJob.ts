import { useEffect, useRef } from 'react';
import { ExternalJobStatusCode } from '../../../model/enums/ExternalJobStatusCode';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { fetchSyncHttpBackgroundTaskResult } from '../customViews/reportRequests';
import { useServiceRequest } from '../rest/useServiceRequest';

interface JobTiming {
  /** In milliseconds. */
  readonly interval: number;
  /** In milliseconds. */
  readonly timeout: number;
}

/** "aborted" also stands for a job that did not end in time. */
export type ExternalJobResult = 'success' | 'error' | 'aborted';

const wait = (milliseconds: number, signal: AbortSignal) =>
  new Promise<void>((resolve) => {
    const timer = setTimeout(resolve, milliseconds);
    signal.addEventListener('abort', () => {
      clearTimeout(timer);
      resolve();
    });
  });

/** Waits for a third-party sign-in or import that the service tracks. Leaving the screen aborts the wait. */
export function useExternalJob() {
  const fetchResult = useServiceRequest(fetchSyncHttpBackgroundTaskResult);
  const controller = useRef<AbortController>(null);
  const abort = useStableCallback(() => controller.current?.abort());
  useEffect(() => abort, [abort]);

  const waitForResult = useStableCallback(
    async (taskId: string, { interval, timeout }: JobTiming): Promise<ExternalJobResult> => {
      abort();
      const current = new AbortController();
      controller.current = current;
      const { signal } = current;
      const endsAt = Date.now() + timeout;
      while (Date.now() < endsAt) {
        await wait(interval, signal);
        if (signal.aborted) return 'aborted';
        // An error, such as a lost connection, doesn't end the job. The next request asks again.
        const result = await fetchResult(taskId).catch(() => null);
        if (signal.aborted) return 'aborted';
        if (!result?.ok) continue;
        const { status } = result.data as { status?: ExternalJobStatusCode };
        return status === ExternalJobStatusCode.SUCCESS ? 'success' : 'error';
      }
      return 'aborted';
    },
  );
  return { waitForResult, abort };
}
