import { EventEmitter } from 'node:events';
import type { Release, ShellApp } from '../DesktopShell';
import type { DesktopRecorder } from '../recorder/DesktopRecorder';
import type { DevToolsPipe } from './DevToolsPipe';

/** The life of the application's process. */
export class ChromiumApp implements ShellApp {
  private readonly _events = new EventEmitter();
  private _isQuitting = false;
  private _shouldRelaunch = false;

  constructor(
    private readonly _pipe: DevToolsPipe,
    private readonly _ready: Promise<void>,
    private readonly _recorder: DesktopRecorder,
    private readonly _exit: (shouldRelaunch: boolean) => void,
  ) {
    void _pipe.ended.then(() => this.quit());
  }

  async requestSingleInstanceLock(): Promise<boolean> {
    return true;
  }

  whenReady(): Promise<void> {
    return this._ready;
  }

  on(event: string, listener: (...parameters: never[]) => void): Release {
    this._events.on(event, listener as () => void);
    return () => this._events.off(event, listener as () => void);
  }

  quit(): void {
    if (this._isQuitting) return;
    this._isQuitting = true;
    this._events.emit('before-quit');
    this._pipe.send('Browser.close').catch(() => {});
    void this._pipe.ended.then(() => this._exit(this._shouldRelaunch));
  }

  relaunch(): void {
    this._shouldRelaunch = true;
  }

  async openExternal(address: string): Promise<boolean> {
    this._recorder.openedAddresses.push(address);
    return true;
  }

  registerScheme(scheme: string): void {
    this._recorder.schemes.push(scheme);
  }

  getLoginItem(): { openAtLogin: boolean } {
    return this._recorder.loginItem;
  }

  setLoginItem(item: { openAtLogin: boolean; openAsHidden: boolean }): void {
    this._recorder.loginItem = item;
  }

  microphoneAccess(): 'unknown' {
    return 'unknown';
  }
}
