import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { FormStatus } from '../../../model/enums/FormStatus';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';

export interface BoardFormData {
  readonly id: string;
  readonly boardId: string;
  readonly name: string;
  readonly status: FormStatus;
  readonly config: Readonly<Record<string, unknown>>;
}

/**
 * The form requests are generic because a form may have fields beyond `BoardFormData`, which are passed
 * through unchanged.
 */
export async function fetchSyncHttpBoardForms<Form extends BoardFormData = BoardFormData>(
  authToken: AuthToken,
  boardId: string,
  signal?: AbortSignal,
): Promise<readonly Form[]> {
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
export async function fetchSyncHttpBoardFormCreateUpdate<Form extends BoardFormData>(
  authToken: AuthToken,
  form: Form,
  signal?: AbortSignal,
): Promise<Form> {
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
export async function fetchSyncHttpBoardFormTogglePublish<Form extends BoardFormData = BoardFormData>(
  authToken: AuthToken,
  formId: string,
  isActive: boolean,
  signal?: AbortSignal,
): Promise<Form> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpBoardFormTogglePublish',
    authToken,
    path: SERVICE_PATHS.togglePublishBoardForm,
    body: { formId, isActive },
    signal,
  });
  return response.json();
}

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
