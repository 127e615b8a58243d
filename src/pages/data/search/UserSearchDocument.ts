import type { FilterPreset } from '../../../model/config/FILTER_PRESETS';
import type { CardStatus } from '../../../model/enums/CardStatus';
import type { TaskStatus } from '../../../model/enums/TaskStatus';

/** The values are stored in the list of recent searches. */
export enum UserSearchCategory {
  TASK = 'TASK',
  SUB_TASK = 'SUB_TASK',
  TASK_NOTE = 'TASK_NOTE',
  CATEGORY = 'CATEGORY',
  LABEL = 'LABEL',
  TAG = 'TAG',
  BOARD = 'BOARD',
  CARD = 'CARD',
  CARD_NOTE = 'CARD_NOTE',
  TASK_ATTACHMENT = 'TASK_ATTACHMENT',
  CARD_ATTACHMENT = 'CARD_ATTACHMENT',
  CARD_CHECKLIST = 'CARD_CHECKLIST',
  CARD_CHECKLIST_ITEM = 'CARD_CHECKLIST_ITEM',
}

export const SEARCH_SOURCES = [
  'taskTitles',
  'notes',
  'subTasks',
  'attachments',
  'listTitles',
  'boardTitles',
  'tags',
] as const;

export type SearchSource = (typeof SEARCH_SOURCES)[number];
export type SearchDateFilter = Exclude<FilterPreset, 'noDate'>;

export interface UserSearchOptions {
  /** An empty list means all sources. */
  readonly searchSources?: readonly SearchSource[] | undefined;
  readonly ignoreCompleted?: boolean | undefined;
  readonly searchDateFilter?: SearchDateFilter | undefined;
}

/** The list or board on screen, whose open items rank first. */
export type SearchBoostConfig = { readonly categoryId: string } | { readonly boardId: string };

export interface UserSearchMeta {
  readonly taskId?: string;
  readonly taskStatus?: TaskStatus;
  readonly categoryId?: string;
  readonly cardId?: string;
  readonly cardStatus?: CardStatus;
  readonly isChecked?: boolean;
  readonly boardId?: string | undefined;
  readonly boardEmoji?: string | null;
  readonly tagOrlabelColor?: string | null;
}

/** One searchable text. */
export interface UserSearchDocument {
  /** The record's ID. For tasks and cards it is followed by ":title" or ":note". */
  readonly id: string;
  readonly searchCategory: UserSearchCategory;
  readonly text: string;
  readonly meta?: UserSearchMeta | undefined;
}

export interface UserSearchResult extends UserSearchDocument {
  readonly score: number;
  /** The document's terms that matched. */
  readonly terms: readonly string[];
  readonly queryTerms: readonly string[];
}

export function getSearchRecordId(documentId: string): string {
  return documentId.split(':', 1)[0] ?? documentId;
}
