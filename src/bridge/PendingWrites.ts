import type { StoreKind } from '../model/store/StoreRecords';

/**
 * Tracks records that this page has written but the main process has not yet broadcast back. Until that
 * happens, any copy of these records from the main process is older than the page's own.
 */
export class PendingWrites {
  private readonly _lastWrites = new Map<string, number>();

  add(writeNumber: number, kind: StoreKind, id: string): void {
    const key = `${kind}:${id}`;
    // Delete and re-insert the key to keep the map ordered from oldest to newest.
    this._lastWrites.delete(key);
    this._lastWrites.set(key, writeNumber);
  }

  has(kind: StoreKind, id: string): boolean {
    return this._lastWrites.has(`${kind}:${id}`);
  }

  /** Call when the main process has broadcast all writes up to and including `writeNumber`. */
  confirm(writeNumber: number): void {
    for (const [key, number] of this._lastWrites) {
      if (number > writeNumber) return;
      this._lastWrites.delete(key);
    }
  }
}
