import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { type AuthToken, makePostRequest } from '../rest/makeRequest';

interface AiValues {
  /** The language of the resulting texts. */
  readonly language: string;
}

interface AiResult {
  /** Set by a service that has no language model and returns prepared texts. */
  readonly isSample?: boolean;
}

interface ExistingItems extends AiValues {
  readonly title: string;
  /** The service doesn't suggest these again. */
  readonly existingItems: readonly string[];
}

export interface AiSuggestions extends AiResult {
  readonly suggestions: readonly string[];
}

interface BoardDescription extends AiValues {
  readonly spaceId: string;
  readonly description: string;
}

export interface BoardOrganizations extends AiResult {
  /** Names of ways to divide the board into sections. */
  readonly organizations: readonly string[];
}

export interface BoardPlan extends AiResult {
  readonly name: string;
  readonly emoji: string;
  readonly sections: readonly { readonly name: string; readonly cards: readonly string[] }[];
}

/** A task that the service has recognized in speech. */
export interface VoiceTaskData {
  readonly title: string;
  /** A wall clock time such as "2030-05-01T09:00". */
  readonly dateTime?: string;
  readonly listOrBoardId?: string;
  readonly sectionId?: string;
  readonly tagIds?: readonly string[];
  readonly memberIds?: readonly string[];
}

interface Utterance extends AiValues {
  readonly mimeType: 'audio/pcm;rate=16000';
  /** Base64 */
  readonly chunks: readonly string[];
  readonly timezone: string;
}

/** Creates a function that sends the values to an assistant and returns the parsed response. */
function createAiRequest<Values extends AiValues, Result>(requestName: string, path: string) {
  return async (authToken: AuthToken, body: Values, signal?: AbortSignal): Promise<Result> => {
    const response = await makePostRequest({ requestName, authToken, path, body, signal });
    return response.json();
  };
}

export const fetchSyncHttpAiSubtasks = createAiRequest<ExistingItems, AiSuggestions>(
  'fetchSyncHttpAiSubtasks',
  SERVICE_PATHS.aiSubtasks,
);

/** `title` is the name of the list. */
export const fetchSyncHttpAiListTasks = createAiRequest<ExistingItems, AiSuggestions>(
  'fetchSyncHttpAiListTasks',
  SERVICE_PATHS.aiListTasks,
);

/** `title` is the title of the card. */
export const fetchSyncHttpAiChecklistItems = createAiRequest<
  ExistingItems & { readonly spaceId: string; readonly checklistName: string },
  AiSuggestions
>('fetchSyncHttpAiChecklistItems', SERVICE_PATHS.aiChecklistItems);

export const fetchSyncHttpAiBoardOrganizations = createAiRequest<BoardDescription, BoardOrganizations>(
  'fetchSyncHttpAiBoardOrganizations',
  SERVICE_PATHS.aiBoardOrganizations,
);

/** `organization` is one of the suggested names or the user's own text. */
export const fetchSyncHttpAiBoardPlan = createAiRequest<
  BoardDescription & { readonly organization: string },
  BoardPlan
>('fetchSyncHttpAiBoardPlan', SERVICE_PATHS.aiBoardPlan);

/** Sends one utterance of at most 30 seconds. */
export const fetchSyncHttpAiVoice = createAiRequest<Utterance, { readonly tasks: readonly VoiceTaskData[] }>(
  'fetchSyncHttpAiVoice',
  SERVICE_PATHS.aiVoice,
);
