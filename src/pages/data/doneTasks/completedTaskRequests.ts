import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncItem } from '../../../model/store/logics/SyncLogic';
import { TaskSyncLogic } from '../../../model/store/logics/taskListSyncLogics';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';

export interface DoneTasksPage {
  readonly doneTasks: readonly TaskRecord[];
  readonly isLastPage: boolean;
}

/**
 * The requests in this file include the response body in their errors. They also send a missing token as an
 * empty string and let the service reject it.
 */
const includeBodyInError = true;

/** Fetches one page of archived tasks, newest first. Archived tasks are not kept in the store. */
export async function fetchSyncHttpDoneTasks(
  authToken: AuthToken,
  page = 0,
  signal?: AbortSignal,
): Promise<DoneTasksPage> {
  const requestName = 'fetchSyncHttpDoneTasks';
  const response = await makeGetRequest({
    requestName,
    authToken: authToken ?? '',
    path: SERVICE_PATHS.completedTasks,
    query: { page },
    signal,
    includeBodyInError,
  });
  const { data, is_last_page: isLastPage } = await response.json();
  if (!Array.isArray(data)) {
    throw new TypeError(`${requestName}(): expected array but received '${typeof data}'`);
  }
  const items: SyncItem[] = data;
  return { doneTasks: items.map((item) => TaskRecord.create(TaskSyncLogic.mapDtoToModel(item))), isLastPage };
}

export async function fetchSyncHttpDeleteAllDoneTasks(
  authToken: AuthToken,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpDeleteAllDoneTasks',
    authToken: authToken ?? '',
    path: SERVICE_PATHS.deleteCompleted,
    signal,
    includeBodyInError,
  });
}

/** The service e-mails the archived tasks to the user. */
export async function fetchSyncHttpExportAllDoneTasks(
  authToken: AuthToken,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpExportAllDoneTasks',
    authToken: authToken ?? '',
    path: SERVICE_PATHS.exportCompleted,
    signal,
    includeBodyInError,
  });
}

/** The next sync delivers the restored task. */
export async function fetchSyncHttpRestoreDoneTask(
  authToken: AuthToken,
  taskId: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpRestoreDoneTask',
    authToken: authToken ?? '',
    path: `${SERVICE_PATHS.restoreCompleted}/${encodeURIComponent(taskId)}`,
    signal,
    includeBodyInError,
  });
}
