import type { StoreKind } from '../model/store/StoreRecords';

/**
 * Records that this page has written and the main process has not yet announced. Until then its copies of them
 * are older than the page's own.
 */
export class PendingWrites {
  private readonly _lastWrites = new Map<string, number>();

  add(writeNumber: number, kind: StoreKind, id: string): void {
    this._lastWrites.set(`${kind}:${id}`, writeNumber);
  }

  has(kind: StoreKind, id: string): boolean {
    return this._lastWrites.has(`${kind}:${id}`);
  }

  /** The main process has announced all writes up to this one. */
  confirm(writeNumber: number): void {
    for (const [key, number] of this._lastWrites) {
      if (number <= writeNumber) this._lastWrites.delete(key);
    }
  }
}
