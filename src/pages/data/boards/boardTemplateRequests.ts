/*
 * Lists the board templates and creates, edits or deletes a workspace's own.
 * `fetchSyncHttpBoardTemplates` is the only function that returns data; the others resolve to
 * nothing, so a caller sees their effect only by fetching the list again. A template's
 * `templateDataKey` is the value the requests in `boardCreationRequests.ts` take, and its
 * `revision` goes back to the service with an edit.
 */
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { WorkspaceTemplateType } from '../../../model/enums/WorkspaceTemplateType';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';

/**
 * The data key is part of the localized entry, so the chosen language decides not only the texts
 * but also which template data a new board is made from.
 */
interface LocalizedTemplate {
  readonly title: string;
  readonly desc?: string;
  readonly imageUrl?: string;
  readonly darkImageUrl?: string;
  readonly templateDataKey: string;
  /**
   * Keywords come either as a list or as a single string, so a search has to handle both.
   */
  readonly keywords?: readonly string[] | string;
}

export interface BoardTemplate {
  readonly id: string;
  readonly tags: readonly string[];
  readonly workspaceTemplateType?: WorkspaceTemplateType | null;
  /** Tells the service which version of a workspace's template was edited. */
  readonly revision?: number;
  readonly emoji?: string | null;
  readonly webDefaultView?: number | null;
  readonly hasCustomFields?: boolean;
  readonly hasAutomations?: boolean;
  /** Keyed by language code. Always includes "en" and "default". */
  readonly localizedData: Readonly<Record<string, LocalizedTemplate>>;
}

export interface BoardTemplateTag {
  readonly id: string;
  readonly localizedData: Readonly<Record<string, { readonly title: string }>>;
}

export interface BoardTemplates {
  readonly tags: readonly BoardTemplateTag[];
  readonly templates: readonly BoardTemplate[];
  /**
   * The service sends this as `team_type_to_tags`; the request function below renames it.
   */
  readonly teamTypeToTags: Readonly<Record<string, readonly string[]>>;
}

/** The parts of a workspace's template that its members can edit. */
export interface TemplateTexts {
  readonly name: string;
  readonly desc: string;
  /**
   * Left undefined if the template came without a revision.
   */
  readonly revision?: number | undefined;
}

interface TemplateRequest {
  authToken: AuthToken;
  signal?: AbortSignal | undefined;
}

/** If `spaceId` is given, the result includes that workspace's own templates. */
export async function fetchSyncHttpBoardTemplates({
  authToken,
  spaceId,
  signal,
}: TemplateRequest & { spaceId?: string | undefined }): Promise<BoardTemplates> {
  // `||` makes an empty ID count as no workspace, which `??` would not do.
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpBoardTemplates',
    authToken,
    path: SERVICE_PATHS.boardTemplates,
    query: { spaceId: spaceId || undefined },
    signal,
  });
  // Only these three keys are passed on. A new key in the response stays invisible to callers
  // until it is added here and to `BoardTemplates`.
  const { tags, templates, team_type_to_tags: teamTypeToTags } = await response.json();
  return { tags, templates, teamTypeToTags };
}

export async function fetchSyncHttpCreateBoardTemplate({
  authToken,
  boardId,
  values,
  signal,
}: TemplateRequest & {
  boardId: string;
  values: {
    /** Send the same ID on a retry, so that a lost response can't result in two templates. */
    readonly templateId?: string;
    readonly name: string;
    readonly desc: string;
    /**
     * The type is required, so the caller must decide how much of the board goes into the
     * template; there is no default.
     */
    readonly templateType: 'workflow_only' | 'content' | 'content_and_users';
  };
}): Promise<void> {
  // The values are spread next to `boardId`, so the body is flat and not nested under a key.
  await makePostRequest({
    requestName: 'fetchSyncHttpCreateBoardTemplate',
    authToken,
    path: SERVICE_PATHS.createBoardTemplate,
    body: { boardId, ...values },
    signal,
  });
}

export async function fetchSyncHttpUpdateBoardTemplate({
  authToken,
  values,
  signal,
}: TemplateRequest & {
  values: TemplateTexts & { readonly templateId: string };
}): Promise<void> {
  // Name and description are both required, so an edit of one must send the other unchanged.
  await makePostRequest({
    requestName: 'fetchSyncHttpUpdateBoardTemplate',
    authToken,
    path: SERVICE_PATHS.updateBoardTemplate,
    body: values,
    signal,
  });
}

export async function fetchSyncHttpDeleteBoardTemplate({
  authToken,
  templateId,
  signal,
}: TemplateRequest & { templateId: string }): Promise<void> {
  // Only the ID is sent; unlike an edit, a deletion carries no revision.
  await makePostRequest({
    requestName: 'fetchSyncHttpDeleteBoardTemplate',
    authToken,
    path: SERVICE_PATHS.deleteBoardTemplate,
    body: { templateId },
    signal,
  });
}
