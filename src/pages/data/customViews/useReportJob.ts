import { useEffect, useRef, useState } from 'react';
import { logError } from '../../../base/logError';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { BackgroundJob } from '../rest/RecordData';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpBackgroundTaskResult } from './reportRequests';

/** "timeout" also stands for a job that could not be started. */
export type ReportStatus = 'not_start' | 'fetching' | 'polling' | 'success' | 'timeout';

export interface ReportJob<Report> {
  readonly status: ReportStatus;
  /** The latest report. It stays while a newer one is being computed. */
  readonly responseData: Report | null;
  readonly startJob: () => void;
  readonly stopPoll: () => void;
}

/**
 * Runs a report, which the service computes in a background job, and polls its result. `request` starts the job;
 * null means that there is nothing to compute. Starting again abandons the previous job.
 */
export function useReportJob<Report>(request: () => Promise<BackgroundJob> | null): ReportJob<Report> {
  const fetchResult = useServiceRequest(fetchSyncHttpBackgroundTaskResult);
  const [status, setStatus] = useState<ReportStatus>('not_start');
  const [responseData, setResponseData] = useState<Report | null>(null);
  const [job, setJob] = useState<BackgroundJob | null>(null);
  const latestRun = useRef<object>(null);

  const startJob = useStableCallback(async () => {
    const run = {};
    latestRun.current = run;
    setJob(null);
    const started = request();
    if (!started) {
      setResponseData(null);
      setStatus('success');
      return;
    }
    setStatus('fetching');
    try {
      const newJob = await started;
      if (latestRun.current !== run) return;
      setJob(newJob);
      setStatus('polling');
    } catch (error) {
      logError(error, 'useReportJob');
      if (latestRun.current === run) setStatus('timeout');
    }
  });
  const stopPoll = useStableCallback(() =>
    setStatus((current) => (current === 'polling' ? 'not_start' : current)),
  );

  const isPolling = status === 'polling';
  useEffect(() => {
    if (!isPolling || !job) return;
    const run = latestRun.current;
    const poll = async () => {
      // The next poll asks again after an error. If none succeeds, the timeout reports the failure.
      const result = await fetchResult(job.task_id).catch(() => null);
      // The response may arrive after the timeout, and is still worth showing.
      if (!result?.ok || latestRun.current !== run) return;
      setResponseData(result.data as Report);
      setStatus('success');
    };
    const interval = setInterval(poll, job.polling_interval * 1000);
    const timeout = setTimeout(() => setStatus('timeout'), job.total_timeout * 1000);
    return () => {
      clearInterval(interval);
      clearTimeout(timeout);
    };
  }, [isPolling, job, fetchResult]);

  return { status, responseData, startJob, stopPoll };
}
