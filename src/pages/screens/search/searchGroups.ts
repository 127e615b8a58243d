/*
 * Sorts search results into titled groups of tasks, lists and boards. The table of groups sets the
 * display order, and filtering keeps the order of the input, so the caller has to pass the best
 * results first.
 */
import type { MessageId } from '../../../i18n/MessageId';
import { UserSearchCategory, type UserSearchResult } from '../../data/search/UserSearchDocument';

const { CATEGORY, LABEL, BOARD, TAG } = UserSearchCategory;
const LISTS = [CATEGORY, LABEL];
const BOARDS = [BOARD, TAG];

/**
 * The tasks group takes each category that the two arrays above don't name. A category added to
 * `UserSearchCategory` therefore lands there unless it is also put into `LISTS` or `BOARDS`.
 */
const SEARCH_GROUPS: readonly { titleI18nId: MessageId; searchCategories: UserSearchCategory[] }[] = [
  {
    titleI18nId: 'AppHeaderSearch.searchGroups.tasks',
    searchCategories: Object.values(UserSearchCategory).filter(
      (category) => ![...LISTS, ...BOARDS].includes(category),
    ),
  },
  { titleI18nId: 'AppHeaderSearch.searchGroups.lists', searchCategories: LISTS },
  { titleI18nId: 'AppHeaderSearch.searchGroups.boards', searchCategories: BOARDS },
];

interface SearchResultGroup {
  titleI18nId: MessageId;
  /** The best comes first. */
  members: readonly UserSearchResult[];
}

/** Returns the groups in the order in which they are shown, without empty ones. */
export function groupSearchResults(results: readonly UserSearchResult[]): SearchResultGroup[] {
  return SEARCH_GROUPS.map(({ titleI18nId, searchCategories }) => ({
    titleI18nId,
    members: results.filter(({ searchCategory }) => searchCategories.includes(searchCategory)),
  })).filter(({ members }) => members.length > 0);
}
