/*
 * Sends the requests that create boards: empty, from one or several templates, as a prepared
 * batch, or out of a category. Each function posts one body through `makePostRequest` and returns
 * the parsed JSON, whose type is asserted by the signature and not checked at run time. Member
 * levels given as a map pass through `createMemberLevels` before they are sent. Nothing is written
 * to the local store here, so using the returned records is up to the caller.
 */
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import { createMemberLevels } from '../members/memberLists';
import { type AuthToken, makePostRequest } from '../rest/makeRequest';
import type { CompositeBoardResponse, RecordData } from '../rest/RecordData';

/** Permission levels by public user ID. The requesting user always becomes an admin. */
export type BoardMemberLevels = ReadonlyMap<string, BoardPermissionLevel>;

/**
 * The optional fields get their defaults in `fetchSyncHttpCreateBoardFromTemplate`, so a board is
 * public to the request, without invitations and with the template's cards unless the caller says
 * otherwise.
 */
interface BoardFromTemplate {
  authToken: AuthToken;
  spaceId: string;
  id: string;
  name: string;
  position: string;
  members: BoardMemberLevels;
  templateDataKey: string;
  isPrivate?: boolean;
  /** E-mail addresses to invite to both the workspace and the board. */
  spaceInvites?: readonly string[];
  description?: string;
  /** Copies only the template's sections and tags. */
  excludeCardsFromTemplateData?: boolean;
  signal?: AbortSignal | undefined;
}

/**
 * Unlike a board created singly from a template, an entry here carries no name or description.
 */
export interface TemplateBoardData {
  readonly id: string;
  readonly position: string;
  readonly spaceId: string;
  readonly templateDataKey: string;
}

export interface NewGroceryBoardData {
  readonly id: string;
  readonly name: string;
}

/**
 * One `members` map serves the whole request; the entries can't have members of their own.
 */
interface BoardsFromTemplates {
  authToken: AuthToken;
  spaceId: string;
  boardsData: readonly TemplateBoardData[];
  groceryBoards: readonly NewGroceryBoardData[];
  members: BoardMemberLevels;
  signal?: AbortSignal | undefined;
}

export interface CompositeBoardsResponse extends CompositeBoardResponse {
  readonly groceryBoard: readonly RecordData<'groceryBoard'>[];
}

/**
 * The boards are typed as plain records of unknown values, so the compiler won't notice a misspelt
 * or absent field in them.
 */
export interface MultipleBoardsBody {
  readonly spaceId: string;
  /** Each board includes its sections and cards. */
  readonly boards: readonly Readonly<Record<string, unknown>>[];
}

interface MultipleBoards {
  readonly board: readonly RecordData<'board'>[];
  readonly section: readonly RecordData<'section'>[];
  readonly card: readonly RecordData<'card'>[];
}

interface BoardFromCategory {
  authToken: AuthToken;
  values: {
    readonly boardId: string;
    readonly categoryId: string;
    readonly position: string;
    readonly spaceId: string;
  };
  signal?: AbortSignal | undefined;
}

/** `spaceInvites` holds e-mail addresses to invite to both the workspace and the board. */
export async function fetchSyncHttpCreateBoard(
  authToken: AuthToken,
  spaceId: string,
  id: string,
  name: string,
  position: string,
  members: BoardMemberLevels,
  isPrivate = false,
  spaceInvites: readonly string[] = [],
  description = '',
  signal?: AbortSignal,
): Promise<RecordData<'board'>> {
  // The new board's ID and position are chosen by the caller and not by this function, so a caller
  // can refer to the board before the response arrives.
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCreateBoard',
    missingTokenMessage: 'Cannot create board without auth token',
    authToken,
    path: SERVICE_PATHS.createBoard,
    body: {
      id,
      spaceId,
      name,
      members: createMemberLevels(members),
      spaceInvites,
      description,
      isPrivate,
      position,
    },
    signal,
    includeBodyInError: true,
  });
  return response.json();
}

export async function fetchSyncHttpCreateBoardFromTemplate({
  authToken,
  spaceId,
  id,
  name,
  position,
  members,
  templateDataKey,
  isPrivate = false,
  spaceInvites = [],
  description = '',
  excludeCardsFromTemplateData = false,
  signal,
}: BoardFromTemplate): Promise<CompositeBoardResponse> {
  // The ID and name go out as `boardId` and `boardName` here, while `fetchSyncHttpCreateBoard`
  // sends `id` and `name`. The request always asks for the descendants, because the return type
  // promises a composite response and not just the board.
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCreateBoardFromTemplate',
    missingTokenMessage: 'Cannot create board without auth token',
    authToken,
    path: SERVICE_PATHS.createBoardFromTemplate,
    body: {
      boardId: id,
      spaceId,
      boardName: name,
      members: createMemberLevels(members),
      spaceInvites,
      templateDataKey,
      description,
      isPrivate,
      position,
      excludeCardsFromTemplateData,
      includeDescendantsInResponse: true,
    },
    signal,
    includeBodyInError: true,
  });
  return response.json();
}

export async function fetchSyncHttpCreateMultipleBoards(
  authToken: AuthToken,
  body: MultipleBoardsBody,
  signal?: AbortSignal,
): Promise<MultipleBoards> {
  // The body is passed on untouched. Unlike in the other functions with members, no conversion
  // takes place, so the caller must supply every value in the form the service expects.
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCreateMultipleBoards',
    missingTokenMessage: 'Cannot create boards without auth token',
    authToken,
    path: SERVICE_PATHS.createBoards,
    body,
    signal,
    includeBodyInError: true,
  });
  return response.json();
}

export async function fetchSyncHttpCreateBoardsFromTemplates({
  authToken,
  spaceId,
  boardsData,
  groceryBoards,
  members,
  signal,
}: BoardsFromTemplates): Promise<CompositeBoardsResponse> {
  // `boardsData` is renamed to `boards` in the body, while the grocery boards travel in a separate
  // list. The workspace ID is sent once for the whole request and again within each template
  // entry.
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCreateBoardsFromTemplates',
    missingTokenMessage: 'Cannot create boards without auth token',
    authToken,
    path: SERVICE_PATHS.createBoardsFromTemplates,
    body: { spaceId, boards: boardsData, groceryBoards, members: createMemberLevels(members) },
    signal,
    includeBodyInError: true,
  });
  return response.json();
}

/** Converts a list into a board. The next sync removes the list and its tasks from the store. */
export async function fetchSyncHttpConvertCategoryToBoard({
  authToken,
  values,
  signal,
}: BoardFromCategory): Promise<CompositeBoardResponse> {
  // `values` already uses the field names of the body, so it is sent as it is. A field added to
  // its type therefore reaches the service without a change here.
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpConvertCategoryToBoard',
    authToken,
    path: SERVICE_PATHS.createBoardFromCategory,
    body: values,
    signal,
  });
  return response.json();
}
