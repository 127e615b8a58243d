import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';

/** The state that the updater shares with the main window, which is created later. */
export class DesktopSharedGlobalsRef {
  private readonly _changes = createSingleEventEmitter();
  private _allowCloseWindowByVersionUpdate = false;

  /** While true, an update is about to be installed, and closing the main window doesn't just hide it. */
  get allowCloseWindowByVersionUpdate(): boolean {
    return this._allowCloseWindowByVersionUpdate;
  }

  set allowCloseWindowByVersionUpdate(isAllowed: boolean) {
    this._allowCloseWindowByVersionUpdate = isAllowed;
    queueMicrotask(() => this._changes.emit());
  }

  onAllowCloseWindowByVersionUpdateChange(listener: () => void): () => void {
    return this._changes.on(listener);
  }
}
