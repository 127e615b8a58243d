import { setTimeout as wait } from 'node:timers/promises';
import { promisify } from 'node:util';
import type { NativeWindow, NativeWindows, WindowStyle } from '../NativeDesktop';
import * as win32 from './win32';

/** In milliseconds. */
const POLL_INTERVAL = 15;
const CLAIM_TIMEOUT = 5000;

const GW_OWNER = 4;
const GWL = { STYLE: -16, EXSTYLE: -20 };
const WS = { MAXIMIZEBOX: 0x10000, THICKFRAME: 0x40000, CAPTION: 0xc00000 };
const WS_EX = { TOOLWINDOW: 0x80, APPWINDOW: 0x40000 };
const SW = { HIDE: 0, SHOW: 5, SHOWNA: 8, RESTORE: 9 };
const SWP = { NOSIZE: 1, NOMOVE: 2, NOZORDER: 4, NOACTIVATE: 0x10, FRAMECHANGED: 0x20 };
const HWND_TOPMOST = -1;

// These calls wait for the window's own thread, so they must not run on ours.
const showWindow = promisify(win32.ShowWindow.async);
const setWindowLong = promisify(win32.SetWindowLong.async);
const setWindowPos = promisify(win32.SetWindowPos.async);

/** Lists the process's visible top-level windows from front to back, without menus, tooltips and dialogs. */
function listWindows(pid: number): win32.Handle[] {
  const windows: win32.Handle[] = [];
  const owner = new Uint32Array(1);
  const findNext = (previous: win32.Handle) => win32.FindWindowEx(0, previous, null, null);
  for (let window = findNext(0); window; window = findNext(window)) {
    win32.GetWindowThreadProcessId(window, owner);
    if (owner[0] === pid && win32.IsWindowVisible(window) && !win32.GetWindow(window, GW_OWNER)) {
      windows.push(window);
    }
  }
  return windows;
}

class Win32Window implements NativeWindow {
  constructor(
    private readonly _handle: win32.Handle,
    private readonly _style: WindowStyle,
  ) {}

  /** A minimum size is not applied, because only the window's own process can set one. */
  async applyStyle(): Promise<void> {
    const { isFrameless, isResizable = true, isAlwaysOnTop, skipTaskbar } = this._style;
    const removed =
      (isFrameless ? WS.CAPTION | WS.THICKFRAME : 0) | (isResizable ? 0 : WS.THICKFRAME | WS.MAXIMIZEBOX);
    if (removed) await this._changeFlags(GWL.STYLE, removed, 0);
    if (skipTaskbar) {
      // The taskbar only reads the style when a window appears.
      await this.hide();
      await this._changeFlags(GWL.EXSTYLE, WS_EX.APPWINDOW, WS_EX.TOOLWINDOW);
      await this.show();
    }
    const flags = SWP.NOSIZE | SWP.NOMOVE | SWP.NOACTIVATE | SWP.FRAMECHANGED;
    await setWindowPos(this._handle, HWND_TOPMOST, 0, 0, 0, 0, flags | (isAlwaysOnTop ? 0 : SWP.NOZORDER));
  }

  async show(): Promise<void> {
    const show = this._style.takesFocus === false ? SW.SHOWNA : SW.SHOW;
    await showWindow(this._handle, win32.IsIconic(this._handle) ? SW.RESTORE : show);
  }

  async hide(): Promise<void> {
    await showWindow(this._handle, SW.HIDE);
  }

  /** Windows allows this after a hotkey or a click on the tray icon, and otherwise flashes the taskbar. */
  async raise(): Promise<void> {
    win32.SetForegroundWindow(this._handle);
  }

  private async _changeFlags(index: number, removed: number, added: number): Promise<void> {
    await setWindowLong(this._handle, index, (win32.GetWindowLong(this._handle, index) & ~removed) | added);
  }
}

export class Win32Windows implements NativeWindows {
  private readonly _claimed = new Set<win32.Handle>();

  async claim(
    browserPid: number,
    style: WindowStyle,
    signal?: AbortSignal,
  ): Promise<NativeWindow | undefined> {
    for (const handle of this._claimed) if (!win32.IsWindow(handle)) this._claimed.delete(handle);
    for (let waited = 0; waited < CLAIM_TIMEOUT && !signal?.aborted; waited += POLL_INTERVAL) {
      const unclaimed = listWindows(browserPid).filter((window) => !this._claimed.has(window));
      // The main window is claimed first and is the oldest. Any later one has just opened in front of pop-ups.
      const handle = unclaimed.at(this._claimed.size === 0 ? -1 : 0);
      if (handle) {
        this._claimed.add(handle);
        const window = new Win32Window(handle, style);
        await window.applyStyle();
        return window;
      }
      await wait(POLL_INTERVAL);
    }
    return undefined;
  }
}
