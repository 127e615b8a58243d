import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { CustomViewType } from '../../../model/enums/CustomViewType';
import { isHttpError } from '../rest/createHttpError';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';
import type { BackgroundJob } from '../rest/RecordData';

interface CompletedRange {
  readonly boardIds: readonly string[];
  /** The start of the range, in epoch milliseconds. */
  readonly after: number;
}

interface TimeRange extends CompletedRange {
  readonly before: number;
}

interface TaskResult {
  /** False if the result is not ready yet or the service responded with an error. */
  readonly ok: boolean;
  readonly status: number;
  readonly data: unknown;
}

/** Starts a background job that builds the report of completed cards. */
export async function fetchSyncHttpCompletedTasksJob(
  authToken: AuthToken,
  range: CompletedRange,
  signal?: AbortSignal,
): Promise<BackgroundJob> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCompletedTasksJob',
    authToken,
    path: SERVICE_PATHS.completedTasksReport,
    body: range,
    signal,
  });
  return response.json();
}

/** Starts a background job that builds the report of tracked time. */
export async function fetchSyncHttpCardTimeTrackerJob(
  authToken: AuthToken,
  range: TimeRange,
  signal?: AbortSignal,
): Promise<BackgroundJob> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCardTimeTrackerJob',
    authToken,
    path: SERVICE_PATHS.timeTrackingReport,
    body: range,
    signal,
  });
  return response.json();
}

/**
 * Polls the result of a background job, such as a report or an external sign-in. An HTTP error resolves with
 * `ok: false`; a missing token or a network failure rejects.
 */
export async function fetchSyncHttpBackgroundTaskResult(
  authToken: AuthToken,
  taskId: string,
  signal?: AbortSignal,
): Promise<TaskResult> {
  try {
    const response = await makeGetRequest({
      requestName: 'fetchSyncHttpBackgroundTaskResult',
      authToken,
      path: `${SERVICE_PATHS.backgroundTasks}/${encodeURIComponent(taskId)}`,
      signal,
    });
    return { ok: true, status: response.status, data: await response.json() };
  } catch (error) {
    if (!isHttpError(error)) throw error;
    return { ok: false, status: error.status, data: error.payload ?? null };
  }
}

/** The service e-mails the report to the user. */
export async function fetchSyncHttpExportCompletedCards(
  authToken: AuthToken,
  options: CompletedRange & { readonly viewType: CustomViewType.PEOPLE | CustomViewType.DUE_DATE },
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpExportCompletedCards',
    authToken,
    path: SERVICE_PATHS.exportCompletedCards,
    body: options,
    signal,
  });
}

/** The service e-mails the report to the user. */
export async function fetchSyncHttpCardTimeTrackerExport(
  authToken: AuthToken,
  options: TimeRange & { readonly viewType: 'PEOPLE' | 'CARD' },
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpCardTimeTrackerExport',
    authToken,
    path: SERVICE_PATHS.exportTimeTracking,
    body: options,
    signal,
  });
}
