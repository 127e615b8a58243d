import { Cleanup } from '../../base/Cleanup';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { SaveStatusMessage } from '../../model/ipc/SaveStatusMessage';
import type { DesktopShell } from '../../platform/DesktopShell';
import type { SaveStatus } from './SaveStatus';

/** In milliseconds. A page that has crashed can't ask, and must not keep the application from quitting. */
const PAGE_TIMEOUT = 5000;

interface Options {
  shell: {
    app: Pick<DesktopShell['app'], 'on' | 'quit'>;
    messages: Pick<DesktopShell['messages'], 'broadcast' | 'onRequest' | 'onSend'>;
    letPagesSave: DesktopShell['letPagesSave'];
  };
  status: SaveStatus;
  /** Tries to save everything at once. */
  save(): void;
  showMainWindow(): void;
}

/** Tells the pages while changes can't be saved on this computer, and asks the user before Velmo quits then. */
export class UnsavedChangesGuard {
  static create(options: Options): UnsavedChangesGuard {
    const guard = new UnsavedChangesGuard(options);
    const { _cleanup: cleanup } = guard;
    const { shell, status } = options;
    const { SAVE_STATUS_READ, SAVE_STATUS_ANSWER } = DesktopIpcAction;
    cleanup.add(shell.messages.onRequest(SAVE_STATUS_READ, () => guard._describe()));
    cleanup.add(shell.messages.onSend(SAVE_STATUS_ANSWER, (_, answer) => guard._handleAnswer(answer)));
    cleanup.add(status.onChange(() => guard._handleStatusChange()));
    cleanup.add(
      shell.app.on('quit-request', (event) => {
        event.preventDefault();
        void guard.mayQuit().then((isAllowed) => isAllowed && shell.app.quit());
      }),
    );
    return guard;
  }

  private readonly _cleanup = new Cleanup();
  private _asking: Promise<boolean> | undefined;
  /** Ends the question. Undefined while the user isn't being asked. */
  private _resolve: ((isAllowed: boolean) => void) | undefined;
  private _timeout: NodeJS.Timeout | undefined;

  constructor(private readonly _options: Options) {}

  /** Saves everything. If that is impossible, resolves to whether the user accepts that changes are lost. */
  mayQuit(): Promise<boolean> {
    this._asking ??= this._ask().finally(() => {
      this._asking = undefined;
    });
    return this._asking;
  }

  destroy(): void {
    clearTimeout(this._timeout);
    this._cleanup.run();
  }

  private async _ask(): Promise<boolean> {
    const { shell, status, save, showMainWindow } = this._options;
    await shell.letPagesSave();
    save();
    if (!status.isFailing) return true;
    showMainWindow();
    const answer = new Promise<boolean>((resolve) => {
      this._resolve = resolve;
    });
    this._timeout = setTimeout(() => this._resolve?.(true), PAGE_TIMEOUT);
    this._broadcast();
    const isAllowed = await answer;
    clearTimeout(this._timeout);
    this._resolve = undefined;
    this._broadcast();
    return isAllowed;
  }

  private _handleAnswer(answer: unknown): void {
    if (answer === 'asking') clearTimeout(this._timeout);
    else if (answer === 'quit' || answer === 'stay') this._resolve?.(answer === 'quit');
  }

  private _handleStatusChange(): void {
    // Nothing is lost any more, so the user needn't decide.
    if (!this._options.status.isFailing) this._resolve?.(true);
    this._broadcast();
  }

  private _describe(): SaveStatusMessage {
    return { isFailing: this._options.status.isFailing, isQuitting: this._resolve !== undefined };
  }

  private _broadcast(): void {
    this._options.shell.messages.broadcast(DesktopIpcAction.SAVE_STATUS_CHANGE, this._describe());
  }
}
