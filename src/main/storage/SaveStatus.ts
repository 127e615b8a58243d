import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';

/** Tracks which of the files with the user's data can't be written, for example because the disk is full. */
export class SaveStatus {
  private readonly _failing = new Set<string>();
  private readonly _changes = createSingleEventEmitter();

  get isFailing(): boolean {
    return this._failing.size > 0;
  }

  /** Call this after each attempt to save a file. */
  report(file: string, isSaved: boolean): void {
    const wasFailing = this.isFailing;
    if (isSaved) this._failing.delete(file);
    else this._failing.add(file);
    if (this.isFailing !== wasFailing) this._changes.emit();
  }

  onChange(listener: () => void): () => void {
    return this._changes.on(listener);
  }
}
