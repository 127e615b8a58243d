/*
 * Keeps the latest search picks as a JSON array under one storage key. Adding a pick only returns
 * a new list, which lasts beyond the page only once it is passed to `saveRecentSearches`. Loading
 * treats whatever is stored as unknown and validates it item by item.
 */
import { attempt } from 'es-toolkit';
import { USER_SEARCH_LS_KEY } from '../../../model/config/storageKeys';
import type { RecordsByKind } from '../../../model/store/SyncStoreEvents';
import { getSearchRecordId, UserSearchCategory, type UserSearchDocument } from './UserSearchDocument';

export const MAX_RECENT_SEARCH = 10;

export type UserSearchRecentSearchT = UserSearchDocument;
/**
 * Limited to the three methods used here, so that a plain object will do in tests.
 */
export type RecentSearchStorage = Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;

const { TASK, SUB_TASK, TASK_NOTE, CATEGORY, LABEL, CARD, CARD_NOTE } = UserSearchCategory;
/**
 * The categories accepted on loading; a stored entry of another category is dropped. The element
 * type is `unknown` so that `includes` takes a value that hasn't been checked yet.
 */
const STORED_CATEGORIES: readonly unknown[] = [TASK, SUB_TASK, CATEGORY, LABEL];

/**
 * Returns the same object, not a copy, so additional properties stay on it. Throws a `TypeError`
 * that names the first field found to be wrong.
 */
export function validateUserSearchRecentSearch(item: unknown): UserSearchRecentSearchT {
  const fail = (field: string, found: unknown, expected: string): never => {
    throw new TypeError(`validateUserSearchRecentSearch(): ${field} is "${found}", expected ${expected}`);
  };
  // Null needs its own check before the next one, because its `typeof` is "object" too.
  if (item == null) fail('item', item, 'UserSearchRecentSearchT');
  if (typeof item !== 'object') fail('item', typeof item, 'object');
  const search = item as UserSearchRecentSearchT;
  const { id, text, searchCategory, meta } = search;
  if (typeof id !== 'string') fail('item.id', typeof id, 'string');
  if (typeof text !== 'string') fail('item.text', typeof text, 'string');
  if (!STORED_CATEGORIES.includes(searchCategory))
    fail('item.searchCategory', searchCategory, 'UserSearchCategoryT');
  if (meta != null && typeof meta !== 'object') fail('item.meta', typeof meta, 'object or null');
  if (meta?.taskStatus !== undefined && typeof meta.taskStatus !== 'string') {
    fail('item.meta.taskStatus', typeof meta.taskStatus, 'absent or string');
  }
  return search;
}

/** Skips invalid items. A damaged list counts as empty, since it is only a convenience. */
export function loadRecentSearches(storage: RecentSearchStorage): UserSearchRecentSearchT[] {
  // `attempt` returns an error and a result as a pair, so broken JSON leads to the array check
  // below instead of an exception. A missing key is read as an empty array.
  const [, items] = attempt<unknown, unknown>(() => JSON.parse(storage.getItem(USER_SEARCH_LS_KEY) ?? '[]'));
  if (!Array.isArray(items)) return [];
  // A rejected item has null as its result, which becomes an empty array that `flatMap` removes.
  return items.flatMap((item) => attempt(() => validateUserSearchRecentSearch(item))[1] ?? []);
}

export function saveRecentSearches(
  storage: RecentSearchStorage,
  list: readonly UserSearchRecentSearchT[],
): void {
  storage.setItem(USER_SEARCH_LS_KEY, JSON.stringify(list));
}

export function clearRecentSearches(storage: RecentSearchStorage): void {
  storage.removeItem(USER_SEARCH_LS_KEY);
}

/** Only lists, labels, tasks and cards are kept as recent searches, and only while they exist. */
export function isRecentSearchShown({ id, searchCategory }: UserSearchRecentSearchT, store: RecordsByKind) {
  switch (searchCategory) {
    case LABEL:
      return store.label.has(id);
    case CATEGORY:
      return store.category.has(id);
    case CARD:
    case CARD_NOTE:
      // IDs of card and task texts can end in `:title` or `:note`, unlike those of lists and
      // labels, so they can't be looked up directly.
      return store.card.has(getSearchRecordId(id));
    case TASK:
    case SUB_TASK:
    case TASK_NOTE:
      return store.task.has(getSearchRecordId(id));
    default:
      return false;
  }
}

/** Puts the search first. If it is listed already, the listed entry moves unchanged. */
export function addRecentSearch(
  list: readonly UserSearchRecentSearchT[],
  { id, searchCategory, text, meta }: UserSearchDocument,
): UserSearchRecentSearchT[] {
  // The ID and the category must both match; the same ID in another category is a separate entry.
  const listed = list.find((entry) => entry.id === id && entry.searchCategory === searchCategory);
  // If nothing was listed, the filter removes nothing, so a full list of 10 grows to 11 and the
  // cut drops the oldest.
  return [listed ?? { id, searchCategory, text, meta }, ...list.filter((entry) => entry !== listed)].slice(
    0,
    MAX_RECENT_SEARCH,
  );
}
