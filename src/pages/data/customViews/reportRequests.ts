import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { CustomViewType } from '../../../model/enums/CustomViewType';
import { isHttpError } from '../rest/createHttpError';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';
import type { BackgroundJob } from '../rest/RecordData';

interface CompletedRange {
  readonly boardIds: readonly string[];
  /** Epoch milliseconds. */
  readonly after: number;
}

interface TimeRange extends CompletedRange {
  readonly before: number;
}

interface TaskResult {
  /** False while there is no result yet. */
  readonly ok: boolean;
  readonly status: number;
  readonly data: unknown;
}

/** Starts a report of the cards that were completed. */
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

/** Starts a report of the time that was tracked. */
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

/** What a report or an outside sign-in has come to. Only a missing token and a lost connection reject. */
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

/** The service mails the report to the user. */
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

/** The service mails the report to the user. */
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
