import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';

/** A reference to a record. `fallback` is the name to show if the record no longer exists. */
interface Reference {
  readonly id: string;
  readonly fallback: string;
}

type Config = Readonly<Record<string, unknown>>;

export interface BoardAutomationData {
  readonly id: string;
  readonly creationDate: number;
  /** True if a record that the automation refers to no longer exists. */
  readonly isBroken: boolean;
  readonly publicUserId: string;
  readonly type: string;
  readonly filterConfig: Readonly<Record<string, Reference | readonly Reference[]>>;
  readonly handlerConfig: { readonly actions: readonly ({ readonly type: string } & Config)[] };
}

export interface BoardAutomationBody {
  readonly boardId: string;
  readonly automationId: string;
  readonly trigger: { readonly type: string; readonly filterConfig: Config };
  readonly actions: readonly ({ readonly type: string } & Config)[];
}

export async function fetchSyncHttpBoardAutomations(
  authToken: AuthToken,
  boardId: string,
  signal?: AbortSignal,
): Promise<readonly BoardAutomationData[]> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpBoardAutomations',
    authToken,
    path: SERVICE_PATHS.boardAutomations,
    query: { boardId },
    signal,
  });
  return response.json();
}

/** Creates the automation, or replaces the existing one with the same ID. */
export async function fetchSyncHttpUpdateBoardAutomation(
  authToken: AuthToken,
  body: BoardAutomationBody,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpUpdateBoardAutomation',
    authToken,
    path: SERVICE_PATHS.saveBoardAutomation,
    body,
    signal,
  });
}

export async function fetchSyncHttpDeleteBoardAutomation(
  authToken: AuthToken,
  { automationId }: { readonly automationId: string },
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpDeleteBoardAutomation',
    authToken,
    path: SERVICE_PATHS.deleteBoardAutomation,
    body: { automationId },
    signal,
  });
}
