/*
 * Loads, creates, changes and deletes board templates through service requests. Creating one needs
 * store access because it depends on edits to the board, whereas the other three work with just
 * the auth token and their arguments.
 */
import type { AuthToken } from '../rest/makeRequest';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { useServiceRequest } from '../rest/useServiceRequest';
import { saveMerged } from '../updates/saveMerged';
import {
  fetchSyncHttpBoardTemplates,
  fetchSyncHttpCreateBoardTemplate,
  fetchSyncHttpDeleteBoardTemplate,
  fetchSyncHttpUpdateBoardTemplate,
  type TemplateTexts,
} from './boardTemplateRequests';

type NewTemplate = Parameters<typeof fetchSyncHttpCreateBoardTemplate>[0]['values'];

function fetchTemplates(authToken: AuthToken, spaceId?: string, signal?: AbortSignal) {
  return fetchSyncHttpBoardTemplates({ authToken, spaceId, signal });
}

async function create({ authToken, pushEdits }: ServiceAccess, boardId: string, values: NewTemplate) {
  // The request names the board by ID and doesn't carry its content, so pending edits have to
  // reach the service first or the template would lack them.
  await pushEdits();
  return fetchSyncHttpCreateBoardTemplate({ authToken, boardId, values });
}

/** Also keeps what other members have changed since `base` was loaded. */
function update(authToken: AuthToken, templateId: string, base: TemplateTexts, edited: TemplateTexts) {
  // `saveMerged` decides which texts are sent, so the request is passed as a function of them.
  const send = (texts: TemplateTexts) =>
    fetchSyncHttpUpdateBoardTemplate({ authToken, values: { templateId, ...texts } });
  return saveMerged(base, edited, send, (current: TemplateTexts) => current);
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
