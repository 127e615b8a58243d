import { createHash } from 'node:crypto';
import { truncateText } from '../../base/truncateText';
import type { MovedCards } from '../cards/MovedCards';
import { type KindName, keyOf, type RecordData } from '../kinds/RecordKind';
import { readDropdownOptions } from '../kinds/readDropdownOptions';
import { RECORD_KINDS } from '../kinds/recordKinds';
import { MAX_TEXT_LENGTH } from '../kinds/texts';
import { DocumentStore } from '../storage/DocumentStore';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import type { Caller } from '../storage/RecordStore';
import type { ServiceDatabase } from '../storage/ServiceDatabase';
import type { ActivityItem } from '../updates/ActivityItem';
import type { UpdateLog } from '../updates/UpdateLog';
import { describeName, explainRefusal, findDeleted } from './explainRefusal';
import type { MergedItem } from './PushedRecord';

/** Texts that are given back together, because the same sentence explains why they were refused. */
interface Refusal {
  readonly sentence: readonly ActivityItem[];
  readonly texts: string[];
}

/**
 * Gives every typed text and custom value that a push didn't store back to its writer as a notification. Clients push
 * whole records, so most texts that differ from the stored ones are merely stale copies. To recognise those, a digest
 * of every replaced text is kept.
 */
export class RefusedTexts {
  private readonly _digests: DocumentStore<object>;

  constructor(
    database: ServiceDatabase,
    private readonly _updates: UpdateLog,
    private readonly _movedCards: MovedCards,
  ) {
    this._digests = new DocumentStore(database, 'textDigest');
  }

  rememberReplaced(record: StoredRecord, before: RecordData): void {
    for (const [field, text] of readTexts(record.kind, before)) {
      if (text === readText(record.kind, field, record.data)) continue;
      this._digests.save(record.scope, digest(record.key, field, text), {});
    }
  }

  /** `items` are all records of one push, with parents before their children. */
  giveBack(changes: RecordChanges, caller: Caller, items: readonly MergedItem[]): void {
    const refusals = new Map<string, Refusal>();
    const refusalOfNew = new Map<string, Refusal>();
    for (const merged of items) {
      for (const [field, text] of this._findRefused(changes, merged)) {
        const key = keyOf(merged.kind, merged.id);
        const parentKeys = RECORD_KINDS[merged.kind].belongsTo(merged.item);
        // Whatever belongs to a refused new record is given back with it.
        const ofParent = parentKeys.map((parent) => refusalOfNew.get(parent)).find(Boolean);
        const sentence =
          ofParent?.sentence ?? explainRefusal(changes, this._movedCards, caller, merged, field);
        if (!sentence || !this._isFirstRefusal(caller, key, field, text)) continue;
        const id = JSON.stringify(sentence);
        const refusal = refusals.get(id) ?? { sentence, texts: [] };
        refusals.set(id, refusal);
        const quote = quoteRefused(changes, caller, merged, text, sentence);
        refusal.texts.push(truncateText(quote, MAX_TEXT_LENGTH));
        if (!merged.stored) refusalOfNew.set(key, refusal);
      }
    }
    for (const { sentence, texts } of refusals.values()) {
      for (const text of joinTexts(texts)) {
        const quoteText = text && [{ type: 'text' as const, text }];
        if (text) this._updates.deleteBeginning(changes, caller.user, sentence, text);
        this._updates.notify(changes, caller.user, { text: sentence, ...(quoteText && { quoteText }) });
      }
    }
  }

  private _findRefused(changes: RecordChanges, merged: MergedItem): [field: string, text: string][] {
    const { kind, id, item, before, stored, storedValues = stored?.data } = merged;
    const isKept = stored !== null && !findDeleted(changes, stored);
    return [...readTexts(kind, item)].filter(([field, text]) => {
      const isEdit = text !== readText(kind, field, before ?? {});
      if (!isEdit || (isKept && text === readText(kind, field, storedValues ?? {}))) return false;
      return !this._digests.find(digest(keyOf(kind, id), field, text));
    });
  }

  /** Returns false if the same push has arrived before, and only its response was lost. */
  private _isFirstRefusal({ user }: Caller, key: string, field: string, text: string): boolean {
    const id = digest(key, field, text, user);
    if (this._digests.find(id)) return false;
    this._digests.save(keyOf('user', user), id, {});
    return true;
  }
}

/** Returns the typed texts that are present in `data`, by field name. */
function readTexts(kind: KindName, data: RecordData): Map<string, string> {
  const fields = Object.entries(RECORD_KINDS[kind].fields);
  return new Map(
    fields.flatMap(([name, { toText }]) =>
      toText && data[name] !== undefined ? [[name, toText(data[name])]] : [],
    ),
  );
}

function readText(kind: KindName, field: string, data: RecordData): string {
  return RECORD_KINDS[kind].fields[field]?.toText?.(data[field]) ?? '';
}

/**
 * Returns a text as its writer knows it. A custom value follows the name of its field, unless the sentence contains
 * that, and the ID of a chosen option is replaced with the option's name. Neither is shown to writers who may no longer
 * see the field.
 */
function quoteRefused(
  changes: RecordChanges,
  { user }: Caller,
  { kind, item }: MergedItem,
  text: string,
  sentence: readonly ActivityItem[],
): string {
  if (kind !== 'customFieldValue') return text;
  const field = changes.find('customField', item.customFieldId);
  const visibleField = field && changes.levelOf(user, field.scope) !== null ? field : null;
  const value = item.value as { readonly dropdownOption?: unknown } | null | undefined;
  const quote = value?.dropdownOption == null ? text : nameOption(visibleField, text);
  const name = describeName(changes, kind, item);
  if (!quote || !visibleField || sentence.some((part) => part.text === name)) return quote;
  return `${name}: ${quote}`;
}

/** Returns an empty text if the option was deleted. */
function nameOption(field: StoredRecord | null, optionId: string): string {
  return readDropdownOptions(field).find(({ id }) => id === optionId)?.name ?? '';
}

/** Joins the texts to as few as possible that are not much longer than the longest one can be. */
function joinTexts(texts: readonly string[]): string[] {
  const joined: string[] = [];
  for (const text of texts) {
    const last = joined.at(-1);
    if (last === undefined || last.length + text.length > MAX_TEXT_LENGTH) joined.push(text);
    else if (text) joined[joined.length - 1] = last ? `${last}\n${text}` : text;
  }
  return joined;
}

function digest(...parts: readonly unknown[]): string {
  return createHash('sha256').update(JSON.stringify(parts)).digest('base64url').slice(0, 22);
}
