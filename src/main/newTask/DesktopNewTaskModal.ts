import { setTimeout as wait } from 'node:timers/promises';
import { Cleanup } from '../../base/Cleanup';
import { logError } from '../../base/logError';
import {
  DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_LS,
  DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_TOGGLE_LS,
} from '../../model/config/storageKeys';
import { DesktopPreferencesUtils } from '../../model/hotkey/DesktopPreferencesUtils';
import type { DesktopShell } from '../../platform/DesktopShell';
import type { AuthDesktop } from '../auth/AuthDesktop';
import type { DesktopStorageMain } from '../storage/DesktopStorageMain';
import type { DesktopSyncMain } from '../sync/DesktopSyncMain';
import { NewTaskWindowContainer } from './NewTaskWindowContainer';

/** In milliseconds after the native features have loaded. By then, the main window also shows thousands of tasks. */
const PREPARE_DELAY = 3000;

interface Options {
  shell: DesktopShell;
  auth: Pick<AuthDesktop, 'getUserDetails' | 'onUserDetailsAssign'>;
  sync: Pick<DesktopSyncMain, 'isUserReady'>;
  storage: DesktopStorageMain;
}

/** Manages the new-task window and the global shortcut that toggles it. */
export class DesktopNewTaskModal {
  static create(options: Options): DesktopNewTaskModal {
    const { shell, auth, storage } = options;
    const container = NewTaskWindowContainer.create(shell, () => auth.getUserDetails()?.webConfig?.theme);
    const modal = new DesktopNewTaskModal(options, container);
    const { _cleanup } = modal;
    const apply = () => modal._applyHotkeyStatusChange();
    _cleanup.add(() => container.destroy());
    _cleanup.add(() => modal._setHotkey(undefined));
    // The first sync assigns the details too, which registers the hotkey once there are lists.
    _cleanup.add(auth.onUserDetailsAssign(apply));
    _cleanup.add(storage.onChange(DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_LS, apply));
    _cleanup.add(storage.onChange(DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_TOGGLE_LS, apply));
    apply();
    return modal;
  }

  private readonly _cleanup = new Cleanup();
  /** The currently registered accelerator. */
  private _newTaskHotkey: string | undefined;

  constructor(
    private readonly _options: Options,
    private readonly _windowContainer: NewTaskWindowContainer,
  ) {}

  open(): void {
    this._windowContainer.open();
  }

  close(): void {
    this._windowContainer.close();
  }

  toggle(): void {
    this._windowContainer.toggle();
  }

  destroy(): void {
    this._cleanup.run();
  }

  private _applyHotkeyStatusChange(): void {
    const { storage, sync } = this._options;
    const shouldRegister = DesktopPreferencesUtils.getNewTaskToggleHotkey(storage) && sync.isUserReady();
    const keys = DesktopPreferencesUtils.getNewTaskHotkey(storage);
    this._setHotkey(shouldRegister ? keys.map(({ acceleratorKey }) => acceleratorKey).join('+') : undefined);
  }

  private _setHotkey(accelerator: string | undefined): void {
    if (accelerator === this._newTaskHotkey) return;
    const { shortcuts } = this._options.shell;
    if (this._newTaskHotkey) shortcuts.unregister(this._newTaskHotkey);
    this._newTaskHotkey = accelerator;
    // Registration fails silently if another program has taken the shortcut.
    if (accelerator) {
      shortcuts.register(accelerator, () => this.toggle());
      this._prepareWindow(accelerator).catch(logError.bound('DesktopNewTaskModal#_prepareWindow()'));
    } else this.close();
  }

  /** Lets the window open at once when the user first presses the shortcut. */
  private async _prepareWindow(accelerator: string): Promise<void> {
    if (!(await this._options.shell.canCreateHiddenWindows())) return;
    await wait(PREPARE_DELAY, undefined, { ref: false });
    if (accelerator === this._newTaskHotkey) this._windowContainer.prepare();
  }
}
