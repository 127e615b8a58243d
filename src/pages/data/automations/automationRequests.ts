/*
 * Sends the requests that list, save and delete a board's automations. Reading and writing use
 * different shapes: the list comes back with a name beside each reference, while a save is reduced
 * to plain IDs first. Each function takes the auth token first and an optional abort signal last.
 */
import { mapValues } from 'es-toolkit';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';
import type {
  AutomationEntityRef,
  BoardAutomation,
  BoardAutomationAction,
  BoardAutomationTrigger,
} from './BoardAutomation';

/** Creates the automation, or replaces the existing one with the same ID. */
export interface BoardAutomationUpdate {
  readonly boardId: string;
  readonly automationId: string;
  readonly trigger: BoardAutomationTrigger;
  readonly actions: readonly BoardAutomationAction[];
  /** The revision of the automation that was edited. Missing for a new one. */
  readonly revision?: number | undefined;
}

export async function fetchSyncHttpBoardAutomations(
  authToken: AuthToken,
  boardId: string,
  signal?: AbortSignal,
): Promise<readonly BoardAutomation[]> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpBoardAutomations',
    authToken,
    path: SERVICE_PATHS.boardAutomations,
    query: { boardId },
    signal,
  });
  // The JSON is not checked against the type, so unknown trigger or action types get through to
  // the callers.
  return response.json();
}

export async function fetchSyncHttpUpdateBoardAutomation(
  authToken: AuthToken,
  { trigger, actions, ...ids }: BoardAutomationUpdate,
  signal?: AbortSignal,
): Promise<void> {
  // The trigger is rebuilt from its two fields, so that nothing else on the object is sent. `ids`
  // carries boardId, automationId and revision.
  await makePostRequest({
    requestName: 'fetchSyncHttpUpdateBoardAutomation',
    authToken,
    path: SERVICE_PATHS.saveBoardAutomation,
    body: {
      ...ids,
      trigger: { type: trigger.type, filterConfig: withPlainIds(trigger.filterConfig) },
      actions: actions.map(withPlainIds),
    },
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

type Value = string | AutomationEntityRef | readonly AutomationEntityRef[];

/** The service lists each reference with its fallback name, but only accepts the ID. */
function withPlainIds(values: object): object {
  // For example, { type: 'move_section', sectionId: { id: 'done', fallback: 'Done' } } becomes {
  // type: 'move_section', sectionId: 'done' }, and a list of owners becomes a list of their IDs.
  return mapValues(values as Record<string, Value>, (value) => {
    // Covers the type and the dueInterval of an action, which are sent as they are.
    if (typeof value === 'string') return value;
    return 'id' in value ? value.id : value.map(({ id }) => id);
  });
}
