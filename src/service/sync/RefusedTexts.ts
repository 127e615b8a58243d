import { createHash } from 'node:crypto';
import type { RecordData } from '../kinds/RecordKind';
import { DocumentStore } from '../storage/DocumentStore';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import type { Caller } from '../storage/RecordStore';
import type { ServiceDatabase } from '../storage/ServiceDatabase';
import type { ActivityItem } from '../updates/ActivityItem';
import type { UpdateLog } from '../updates/UpdateLog';

const TEXT_FIELDS = ['title', 'name', 'note'];

/**
 * Gives a refused title, name or note back to its writer as a notification. Clients push whole records, so
 * most refused texts are merely stale copies. To recognise those, a digest of every replaced text is kept.
 */
export class RefusedTexts {
  private readonly _digests: DocumentStore<object>;

  constructor(
    database: ServiceDatabase,
    private readonly _updates: UpdateLog,
  ) {
    this._digests = new DocumentStore(database, 'textDigest');
  }

  rememberReplaced(record: StoredRecord, before: RecordData): void {
    for (const field of TEXT_FIELDS) {
      if (before[field] === undefined || before[field] === record.data[field]) continue;
      this._digests.save(record.scope, digest(record.key, field, before[field]), {});
    }
  }

  /** Ignores values of other fields. */
  giveBack(
    changes: RecordChanges,
    record: StoredRecord,
    refused: RecordData,
    caller: Caller,
    mayWrite: (field: string, value: unknown) => boolean,
  ): void {
    // Nobody types the name of a grocery section: it is the category's name in the creator's language.
    if (record.kind === 'grocerySection') return;
    for (const field of TEXT_FIELDS) {
      const text = refused[field];
      if (typeof text !== 'string' || this._digests.find(digest(record.key, field, text))) continue;
      // The same push arrives again if its response was lost.
      const refusal = digest(record.key, field, text, caller.user);
      if (this._digests.find(refusal)) continue;
      this._digests.save(record.scope, refusal, {});
      const reason = mayWrite(field, text)
        ? ' came after another one and was not kept'
        : ' was not kept, because you can no longer edit it';
      this._updates.notify(changes, caller.user, {
        text: [plain('Your change to '), nameOf(record), plain(reason)],
        ...(text && { quoteText: [plain(text)] }),
      });
    }
  }
}

function digest(...parts: readonly unknown[]): string {
  return createHash('sha256').update(JSON.stringify(parts)).digest('base64url').slice(0, 22);
}

function plain(text: string): ActivityItem {
  return { type: 'text', text };
}

function nameOf({ kind, id, data }: StoredRecord): ActivityItem {
  const text = String(data.name ?? data.title);
  return kind === 'card' || kind === 'board' ? { type: kind, id, text } : plain(text);
}
