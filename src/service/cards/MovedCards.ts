import { CardStatus } from '../kinds/enums';
import { DocumentStore } from '../storage/DocumentStore';
import { isRemoved, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

type Moves = DocumentStore<{ readonly successorId: string }>;

/**
 * Remembers the new ID of each card that moved to another board, and of its My Day entries, because clients may
 * still push the old one.
 */
export class MovedCards {
  private readonly _cards: Moves;
  private readonly _myDayEntries: Moves;

  constructor(database: ServiceDatabase) {
    this._cards = new DocumentStore(database, 'movedCard');
    this._myDayEntries = new DocumentStore(database, 'movedMyDayEntry');
  }

  add(record: StoredRecord, successor: StoredRecord): void {
    const moves = record.kind === 'card' ? this._cards : this._myDayEntries;
    moves.save(record.scope, record.id, { successorId: successor.id });
  }

  /** Returns the record that took this one's place, following further moves, or null if it has not moved. */
  findSuccessor(changes: RecordChanges, record: StoredRecord | null): StoredRecord | null {
    if (!record) return null;
    const next = changes.find(record.kind, this._findMove(record)?.data.successorId);
    return this.findSuccessor(changes, next) ?? next;
  }

  private _findMove(record: StoredRecord) {
    const { kind, id, data } = record;
    if (kind === 'card' && data.status === CardStatus.DELETED) return this._cards.find(id);
    return kind === 'myDayEntry' && isRemoved(record) ? this._myDayEntries.find(id) : undefined;
  }
}
