import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncItem } from '../../../model/store/logics/SyncLogic';
import { TaskSyncLogic } from '../../../model/store/logics/taskListSyncLogics';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';

export interface DoneTasksPage {
  readonly doneTasks: readonly TaskRecord[];
  readonly isLastPage: boolean;
}

/** Without a token the service refuses these requests itself. */
const includeBodyInError = true;

/** The tasks that are done and no longer in the store, newest first. */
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

/** The service mails them to the user. */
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

/** The task comes back with the next synchronisation. */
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
