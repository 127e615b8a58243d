import MiniSearch from 'minisearch';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { RecordsByKind } from '../../../model/store/SyncStoreEvents';
import { getSearchDocuments } from './getSearchDocuments';
import {
  codePointLength,
  extractFullTokensFromPreparedQuery,
  hasCJK,
  prepareQuery,
  tokenizer,
} from './searchText';
import type {
  SearchBoostConfig,
  UserSearchDocument,
  UserSearchMeta,
  UserSearchOptions,
  UserSearchResult,
} from './UserSearchDocument';

/** The score that a result gains for each whole word of the query that it contains. */
export const FULL_TOKEN_BOOST = 10;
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
  /** The entries themselves serve as the engine's document IDs. */
  private readonly _engine = new MiniSearch<{ id: Entry; text: string }>({
    fields: ['text'],
    tokenize: tokenizer,
    processTerm: (term) => term,
    searchOptions: { combineWith: 'AND', prefix: true, processTerm: processQueryTerm },
  });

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
    const found = this._engine.search(preparedQuery, {
      boostDocument: (entry: Entry) => getBoost(entry.document.meta, boostConfig),
    });
    const candidates = found.map(({ id, score, terms, match, queryTerms }) => {
      const { document, preparedText, order }: Entry = id;
      const { searchCategory, text, meta } = document;
      const stored = { id: document.id, searchCategory, text, meta, score, terms, match, queryTerms };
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
    this._engine.add({ id: entry, text });
  }

  private _delete(key: string): void {
    const entry = this._entries.get(key);
    if (!entry) return;
    this._entries.delete(key);
    this._engine.remove({ id: entry, text: entry.text });
  }
}

/** A long CJK word is searched by its pairs of characters only, or it would be found only at a text's start. */
function processQueryTerm(term: string): string | null {
  return hasCJK(term) && codePointLength(term) > 2 ? null : term;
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
  for (const candidate of candidates) {
    for (const token of fullTokens) {
      if (candidate.preparedText.includes(token)) candidate.boostedScore += FULL_TOKEN_BOOST;
    }
  }
  return candidates
    .sort((a, b) => b.boostedScore - a.boostedScore || b.stored.score - a.stored.score || a.order - b.order)
    .map(({ stored }) => stored);
}
