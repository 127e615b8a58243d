import { CardStatus } from '../kinds/enums';
import { DocumentStore } from '../storage/DocumentStore';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

/** Remembers the new ID of each card that moved to another board, because clients may still push the old one. */
export class MovedCards {
  private readonly _moves: DocumentStore<{ readonly successorId: string }>;

  constructor(database: ServiceDatabase) {
    this._moves = new DocumentStore(database, 'movedCard');
  }

  add(card: StoredRecord, successor: StoredRecord): void {
    this._moves.save(card.scope, card.id, { successorId: successor.id });
  }

  /** Returns the card that took this one's place, following further moves, or null if it has not moved. */
  findSuccessor(changes: RecordChanges, card: StoredRecord | null): StoredRecord | null {
    if (card?.kind !== 'card' || card.data.status !== CardStatus.DELETED) return null;
    const next = changes.find('card', this._moves.find(card.id)?.data.successorId);
    return this.findSuccessor(changes, next) ?? next;
  }
}
