import { pick } from 'es-toolkit';
import type { KindName, RecordData } from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import { DocumentStore } from '../storage/DocumentStore';
import { isDeleted, type RecordChanges, type Stamp, type StoredRecord } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

interface Move {
  readonly successorId: string;
  /** Only present if a task, sub-task or attachment has become a record of another kind. */
  readonly successorKind?: KindName;
  /** The values that the move itself has cleared. */
  readonly cleared?: RecordData;
  /** When and by which device the record was last archived, restored, completed or dismissed before the move. */
  readonly removalStamp?: Stamp | undefined;
}

/**
 * Remembers what took the place of each card that moved to another board, of each task that became a card, and of
 * their My Day entries, because clients may still push the old records.
 */
export class MovedCards {
  private readonly _moves: Partial<Record<KindName, DocumentStore<Move>>>;
  /** The ID that each moved card had before. */
  private readonly _formerCards: DocumentStore<{ readonly id: string }>;

  constructor(database: ServiceDatabase) {
    this._moves = {
      card: new DocumentStore(database, 'movedCard'),
      task: new DocumentStore(database, 'convertedTask'),
      attachment: new DocumentStore(database, 'convertedAttachment'),
      myDayEntry: new DocumentStore(database, 'movedMyDayEntry'),
    };
    this._formerCards = new DocumentStore(database, 'formerCard');
  }

  /** Call this before the old record is removed. */
  add(record: StoredRecord, successor: StoredRecord): void {
    const removalField = RECORD_KINDS[record.kind].removal?.field ?? '';
    this._moves[record.kind]?.save(record.scope, record.id, {
      successorId: successor.id,
      ...(successor.kind !== record.kind && { successorKind: successor.kind }),
      ...(record.kind === 'card' && { cleared: pick(record.data, ['recurrence', 'recurrenceUpdateTime']) }),
      removalStamp: record.stamps[removalField] ?? record.stamps[''],
    });
    if (record.kind === 'card') this._formerCards.save(successor.scope, successor.id, { id: record.id });
  }

  /** Whether the card comes from another board. */
  hasFormer(card: StoredRecord): boolean {
    return this._formerCards.find(card.id) !== null;
  }

  /** Returns the removed records that a card had on its earlier boards, the latest first. */
  findFormers(changes: RecordChanges, card: StoredRecord): StoredRecord[] {
    const former = changes.find('card', this._formerCards.find(card.id)?.data.id);
    return former ? [former, ...this.findFormers(changes, former)] : [];
  }

  /** Returns the record that took this one's place, following further moves, or null if it has not moved. */
  findSuccessor(changes: RecordChanges, record: StoredRecord | null): StoredRecord | null {
    if (!record) return null;
    const move = this._findMove(changes, record);
    const next = changes.find(move?.successorKind ?? record.kind, move?.successorId);
    return this.findSuccessor(changes, next) ?? next;
  }

  /** Returns the card's present ID. A client may not know yet that the card has moved to another board. */
  findCurrentId(changes: RecordChanges, cardId: string): string {
    return this.findSuccessor(changes, changes.find('card', cardId))?.id ?? cardId;
  }

  findCleared(changes: RecordChanges, record: StoredRecord): RecordData | undefined {
    return this._findMove(changes, record)?.cleared;
  }

  findRemovalStamp(changes: RecordChanges, record: StoredRecord): Stamp | undefined {
    return this._findMove(changes, record)?.removalStamp;
  }

  private _findMove(changes: RecordChanges, record: StoredRecord): Move | undefined {
    // Sub-tasks and attachments are not deleted themselves when their task becomes a card.
    const isOfTask = record.kind === 'task' || record.kind === 'attachment';
    const isGone = isOfTask ? !changes.isReachable(record) : isDeleted(record);
    return isGone ? this._moves[record.kind]?.find(record.id)?.data : undefined;
  }
}
