/*
 * Sends the requests that list, save, publish and delete board forms. Each function passes the
 * token, a service path and an optional abort signal to a shared GET or POST helper.
 * `useBoardForms` wraps them with `useServiceRequest` and then calls them without the token, so it
 * has to stay the first parameter.
 */
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';
import type { BoardForm } from './BoardForm';

export async function fetchSyncHttpBoardForms(
  authToken: AuthToken,
  boardId: string,
  signal?: AbortSignal,
): Promise<readonly BoardForm[]> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpBoardForms',
    authToken,
    path: SERVICE_PATHS.boardForms,
    query: { boardId },
    signal,
  });
  return response.json();
}

/** Creates the form, or updates the existing one with the same ID. */
export async function fetchSyncHttpBoardFormCreateUpdate(
  authToken: AuthToken,
  form: BoardForm,
  signal?: AbortSignal,
): Promise<BoardForm> {
  // The whole form is sent, including its `revision` and the untouched `defaultOwners`, not just
  // the edited fields.
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpBoardFormCreateUpdate',
    authToken,
    path: SERVICE_PATHS.saveBoardForm,
    body: form,
    signal,
  });
  return response.json();
}

/** `isActive` is the form's current state, so passing true unpublishes the form. */
export async function fetchSyncHttpBoardFormTogglePublish(
  authToken: AuthToken,
  formId: string,
  isActive: boolean,
  signal?: AbortSignal,
): Promise<BoardForm> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpBoardFormTogglePublish',
    authToken,
    path: SERVICE_PATHS.togglePublishBoardForm,
    body: { formId, isActive },
    signal,
  });
  // The answer replaces the form in the caller's list, so the new status comes from the service.
  return response.json();
}

/**
 * Returns no form, so the caller takes it off its own list once this resolves.
 */
export async function fetchSyncHttpBoardFormDelete(
  authToken: AuthToken,
  formId: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpBoardFormDelete',
    authToken,
    path: SERVICE_PATHS.deleteBoardForm,
    body: { formId },
    signal,
  });
}
