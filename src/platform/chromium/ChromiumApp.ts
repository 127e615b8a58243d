import { logError } from '../../base/logError';
import type { ShellApp, Unsubscribe } from '../DesktopShell';
import { EventListeners } from '../EventListeners';
import type { DesktopFeatures } from '../native/DesktopFeatures';
import type { DesktopRecorder } from '../recorder/DesktopRecorder';
import { InstanceLock } from './InstanceLock';
import { isOpenable, openInSystem } from './openInSystem';

/** This exit code asks the parent process to restart the application. */
export const RELAUNCH_EXIT_CODE = 75;

export interface ChromiumAppOptions {
  dataFolder: string;
  platform: 'darwin' | 'win32';
  recorder: DesktopRecorder;
  features: Pick<DesktopFeatures, 'getLoginItem' | 'setLoginItem'>;
  isHeadless: boolean;
  beforeLaunch: (() => Promise<void>) | undefined;
  /** Called once this instance holds the single-instance lock. */
  start(): void;
  /** Lets the pages save pending edits while the main process is still handling their messages. */
  dispatchPageHide(): Promise<unknown>;
  /** Closes the browser and resolves when it has exited. */
  end(): Promise<unknown>;
  exit(code: number): void;
}

/** Manages the application's lifecycle: the single-instance lock, quitting and relaunching. */
export class ChromiumApp implements ShellApp {
  private readonly _events = new EventListeners();
  private readonly _lock: InstanceLock;
  private readonly _hasLock: Promise<boolean>;
  private _isQuitting = false;
  private _exitCode = 0;

  /** Requests the lock immediately, so that Chromium can start while the application is still loading. */
  constructor(private readonly _options: ChromiumAppOptions) {
    this._lock = new InstanceLock(_options.dataFolder, (commandLine) =>
      this._handleSecondInstance(commandLine),
    );
    this._hasLock = this._lock.take(process.argv).then(async (hasLock) => {
      if (hasLock) await _options.beforeLaunch?.();
      if (hasLock && !this._isQuitting) _options.start();
      return hasLock;
    });
  }

  requestSingleInstanceLock(): Promise<boolean> {
    return this._hasLock;
  }

  async whenReady(): Promise<void> {
    if (!(await this._hasLock)) throw new Error('Another instance is using the same data folder');
  }

  on(event: string, listener: (...parameters: never[]) => void): Unsubscribe {
    return this._events.on(event, listener);
  }

  quit(exitCode = this._exitCode): void {
    if (this._isQuitting) return;
    this._isQuitting = true;
    this._exitCode = exitCode;
    void this._end();
  }

  requestQuit(): void {
    let isPrevented = false;
    this._events.emit('quit-request', {
      preventDefault: () => {
        isPrevented = true;
      },
    });
    if (!isPrevented) this.quit();
  }

  relaunch(): void {
    this._exitCode = RELAUNCH_EXIT_CODE;
  }

  async openExternal(url: string): Promise<boolean> {
    this._options.recorder.openedUrls.push(url);
    return this._options.isHeadless ? isOpenable(url) : openInSystem(url);
  }

  registerScheme(scheme: string): void {
    this._options.recorder.schemes.push(scheme);
  }

  /** Schemes are only recorded, because an application that runs from a folder has no installed handler. */
  handlesScheme(): boolean {
    return false;
  }

  /** Only recorded, because the windows and notifications belong to Chromium's process. */
  setUserModelId(id: string): void {
    this._options.recorder.userModelId = id;
  }

  getLoginItem(): { openAtLogin: boolean } {
    return this._options.features.getLoginItem();
  }

  setLoginItem(item: { openAtLogin: boolean; openAsHidden: boolean }): void {
    this._options.features.setLoginItem(item);
  }

  microphoneAccess(): ReturnType<ShellApp['microphoneAccess']> {
    return this._options.recorder.microphoneAccess;
  }

  private async _end(): Promise<void> {
    await this._options.dispatchPageHide();
    try {
      this._events.emit('before-quit');
    } catch (error) {
      // Continue, because the browser must be closed even if a listener throws.
      logError(error, 'ChromiumApp#quit()');
      this._exitCode ||= 1;
    }
    await this._options.end();
    this._lock.release();
    this._options.exit(this._exitCode);
  }

  /** macOS has no "second-instance" event. It activates the running instance or passes it a URL. */
  private _handleSecondInstance(commandLine: string[]): void {
    // The other instance exits, so the user who has just quit and started the application would be left with none.
    if (this._isQuitting) {
      this.relaunch();
      return;
    }
    const last = commandLine.at(-1) ?? '';
    if (this._options.platform === 'win32') this._events.emit('second-instance', commandLine);
    else if (this._options.recorder.schemes.some((scheme) => last.startsWith(`${scheme}:`))) {
      this._events.emit('open-url', last);
    } else this._events.emit('activate');
  }
}
