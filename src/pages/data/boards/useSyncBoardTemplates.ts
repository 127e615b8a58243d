import type { AuthToken } from '../rest/makeRequest';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { useServiceRequest } from '../rest/useServiceRequest';
import {
  fetchSyncHttpBoardTemplates,
  fetchSyncHttpCreateBoardTemplate,
  fetchSyncHttpDeleteBoardTemplate,
  fetchSyncHttpUpdateBoardTemplate,
} from './boardTemplateRequests';

type NewTemplate = Parameters<typeof fetchSyncHttpCreateBoardTemplate>[0]['values'];
type TemplateChange = Parameters<typeof fetchSyncHttpUpdateBoardTemplate>[0]['values'];

function fetchTemplates(authToken: AuthToken, spaceId?: string, signal?: AbortSignal) {
  return fetchSyncHttpBoardTemplates({ authToken, spaceId, signal });
}

async function create({ authToken, pushEdits }: ServiceAccess, boardId: string, values: NewTemplate) {
  await pushEdits();
  return fetchSyncHttpCreateBoardTemplate({ authToken, boardId, values });
}

function update(authToken: AuthToken, values: TemplateChange) {
  return fetchSyncHttpUpdateBoardTemplate({ authToken, values });
}

function remove(authToken: AuthToken, templateId: string) {
  return fetchSyncHttpDeleteBoardTemplate({ authToken, templateId });
}

/** Templates exist only on the service, so none of these functions writes to the store. */
export function useSyncBoardTemplates() {
  return {
    fetch: useServiceRequest(fetchTemplates),
    create: useServiceOperation(create),
    update: useServiceRequest(update),
    remove: useServiceRequest(remove),
  };
}
