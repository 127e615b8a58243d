import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { RecordsByKind } from '../../../model/store/SyncStoreEvents';
import { getSearchDocuments } from './getSearchDocuments';
import {
  codePointLength,
  extractFullTokensFromPreparedQuery,
  hasCJK,
  prepareQuery,
  tokenizeDocument,
  tokenizer,
} from './searchText';
import { TermIndex } from './TermIndex';
import type {
  SearchBoostConfig,
  UserSearchDocument,
  UserSearchMeta,
  UserSearchOptions,
  UserSearchResult,
} from './UserSearchDocument';

/**
 * The score that a result gains for each whole word of the query that it contains. Nothing else adds as much, so that
 * "plan" comes before "Planet".
 */
export const FULL_TOKEN_BOOST = 100;
const DOCUMENTS_PER_STEP = 100;

interface Entry {
  readonly text: string;
  readonly preparedText: string;
  document: UserSearchDocument;
  /** The document's place in the latest list of documents. */
  order: number;
}

/**
 * A full-text index of the store. An update indexes only the texts that have changed since the previous one,
 * and a search returns what a newly built index would.
 */
export class SearchIndex {
  private readonly _entries = new Map<string, Entry>();
  private readonly _terms = new TermIndex<Entry>();

  /** Yields after each small piece of work, so that the caller can pause. An update may be abandoned. */
  *update(store: RecordsByKind, options: UserSearchOptions, now: number): Generator<void, void> {
    const documents = getSearchDocuments(store, options, now);
    const keys = new Set<string>();
    for (const [order, document] of documents.entries()) {
      if (order % DOCUMENTS_PER_STEP === 0) yield;
      // A task that has become a card can share its ID with that card.
      const key = `${document.searchCategory} ${document.id}`;
      keys.add(key);
      this._set(key, document, order);
    }
    let removed = 0;
    for (const key of this._entries.keys()) {
      if (keys.has(key)) continue;
      this._delete(key);
      if (++removed % DOCUMENTS_PER_STEP === 0) yield;
    }
  }

  /** Returns the documents that contain every term of the query, best first. */
  search(query: string, boostConfig?: SearchBoostConfig): UserSearchResult[] {
    const preparedQuery = prepareQuery(query);
    const queryTerms = [...new Set(tokenizer(preparedQuery))].filter(isSearched);
    const candidates = this._terms.search(queryTerms).map(({ text: entry, score: termScore, terms }) => {
      const { document, preparedText, order } = entry;
      const { id, searchCategory, text, meta } = document;
      const score = termScore * getBoost(meta, boostConfig);
      const stored = { id, searchCategory, text, meta, score, terms, queryTerms };
      return { stored, preparedText, order, boostedScore: score };
    });
    return rerankResultsWithFullTokenBoost(candidates, extractFullTokensFromPreparedQuery(preparedQuery));
  }

  private _set(key: string, document: UserSearchDocument, order: number): void {
    const text = document.text ?? '';
    const known = this._entries.get(key);
    if (known?.text === text) {
      known.document = document;
      known.order = order;
      return;
    }
    this._delete(key);
    const entry = { text, preparedText: prepareQuery(text), document, order };
    this._entries.set(key, entry);
    this._terms.add(entry, tokenizeDocument(text));
  }

  private _delete(key: string): void {
    const entry = this._entries.get(key);
    if (!entry) return;
    this._entries.delete(key);
    this._terms.remove(entry, tokenizeDocument(entry.text));
  }
}

/** A long CJK word is searched by its pairs of characters only, or it would be found only at a text's start. */
function isSearched(term: string): boolean {
  return !hasCJK(term) || codePointLength(term) <= 2;
}

function getBoost(meta: UserSearchMeta = {}, config: SearchBoostConfig | undefined): number {
  const isCompleted =
    meta.isChecked || meta.taskStatus === TaskStatus.CHECKED || meta.taskStatus === TaskStatus.DONE;
  if (!config) return isCompleted ? 0.5 : 1;
  const isOnScreen =
    'boardId' in config ? meta.boardId === config.boardId : meta.categoryId === config.categoryId;
  if (isOnScreen) return isCompleted ? 0.5 : 3;
  return isCompleted ? 0.2 : 1;
}

interface Candidate {
  readonly stored: UserSearchResult;
  readonly preparedText: string;
  readonly order: number;
  boostedScore: number;
}

function rerankResultsWithFullTokenBoost(candidates: Candidate[], fullTokens: string[]): UserSearchResult[] {
  for (const token of fullTokens) {
    // Nothing separates the words of a Chinese, Japanese or Korean text.
    const isInside = hasCJK(token);
    for (const candidate of candidates) {
      const { preparedText, stored } = candidate;
      const isFound = isInside ? preparedText.includes(token) : stored.terms.includes(token);
      if (isFound) candidate.boostedScore += FULL_TOKEN_BOOST;
    }
  }
  return candidates
    .sort((a, b) => b.boostedScore - a.boostedScore || b.stored.score - a.stored.score || a.order - b.order)
    .map(({ stored }) => stored);
}
