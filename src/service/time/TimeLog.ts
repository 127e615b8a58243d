import { randomUUID } from 'node:crypto';
import type { StoredRecord } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

/** A period that a user spent on a card. Times are in epoch milliseconds. */
export interface TimeEntry {
  readonly id: string;
  readonly publicUserId: string;
  readonly cardId: string;
  readonly startTime: number;
  /** Null while the tracker is running. */
  readonly stopTime: number | null;
}

const COLUMNS = "id, user AS publicUserId, substr(card, length('card/') + 1) AS cardId, startTime, stopTime";

export class TimeLog {
  constructor(private readonly _database: ServiceDatabase) {}

  add(
    card: StoredRecord,
    publicUserId: string,
    startTime: number,
    stopTime: number | null,
    id: string = randomUUID(),
  ): TimeEntry {
    const entry = { id, publicUserId, cardId: card.id, startTime, stopTime };
    const sql =
      'INSERT INTO timeEntry (id, board, card, user, startTime, stopTime) VALUES (?, ?, ?, ?, ?, ?)';
    this._database.run(sql, entry.id, card.scope, card.key, publicUserId, startTime, stopTime);
    return entry;
  }

  find(id: string): TimeEntry | undefined {
    return this._database.first<TimeEntry>(`SELECT ${COLUMNS} FROM timeEntry WHERE id = ?`, id);
  }

  stop(id: string, stopTime: number): void {
    this._database.run('UPDATE timeEntry SET stopTime = ? WHERE id = ?', stopTime, id);
  }

  delete(id: string): void {
    this._database.run('DELETE FROM timeEntry WHERE id = ?', id);
  }

  ofCard(card: StoredRecord): TimeEntry[] {
    const sql = `SELECT ${COLUMNS} FROM timeEntry WHERE card = ? ORDER BY startTime`;
    return this._database.all<TimeEntry>(sql, card.key);
  }

  /** Returns the finished entries that started at or after `after` and before `before`. */
  ofBoard(board: StoredRecord, after: number, before: number): TimeEntry[] {
    const sql = `SELECT ${COLUMNS} FROM timeEntry
      WHERE board = ? AND startTime >= ? AND startTime < ? AND stopTime IS NOT NULL ORDER BY startTime`;
    return this._database.all<TimeEntry>(sql, board.key, after, before);
  }

  /** Reassigns the entries of a card that has moved to another board. */
  moveCard(from: StoredRecord, to: StoredRecord): void {
    const sql = 'UPDATE timeEntry SET board = ?, card = ? WHERE card = ?';
    this._database.run(sql, to.scope, to.key, from.key);
  }
}
