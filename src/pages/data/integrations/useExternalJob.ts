import { useEffect, useRef } from 'react';
import { ExternalJobStatusCode } from '../../../model/enums/ExternalJobStatusCode';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { fetchSyncHttpBackgroundTaskResult } from '../customViews/reportRequests';
import { useServiceRequest } from '../rest/useServiceRequest';

export interface JobTiming {
  /** In milliseconds. */
  readonly interval: number;
  /** In milliseconds. */
  readonly timeout: number;
}

/** After "timeout", the job may still be running. */
export type ExternalJobResult = 'success' | 'error' | 'aborted' | 'timeout';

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

  /** Makes `abort` effective while a job is only being requested, before there is a result to wait for. */
  const begin = useStableCallback((): AbortSignal => {
    abort();
    const current = new AbortController();
    controller.current = current;
    return current.signal;
  });

  const waitForResult = useStableCallback(
    async (taskId: string, { interval, timeout }: JobTiming): Promise<ExternalJobResult> => {
      const signal = begin();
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
      return 'timeout';
    },
  );
  return { begin, waitForResult, abort };
}
