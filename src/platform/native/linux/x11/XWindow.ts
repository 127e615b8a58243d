import { isDeepStrictEqual } from 'node:util';
import type { NativeWindow, WindowStyle } from '../../NativeDesktop';
import type { XConnection } from './XConnection';

export interface XWindowOptions {
  style: WindowStyle;
  /** Screen pixels per CSS pixel. */
  scale: number;
  /** The value of the `_NET_WM_ICON` property. */
  icon: number[];
}

/** Window managers prevent focus stealing by applications, but obey requests that come from a pager. */
const FROM_PAGER = 2;
const ADD_STATE = 1;
const WITHDRAWN = 0;
const ALL_WORKSPACES = 0xffff_ffff;
const NO_USER_REQUEST = 0;
/** In milliseconds. */
const WITHDRAW_TIMEOUT = 2000;
const LEAVE_FULL_SCREEN_TIMEOUT = 1000;

const MOTIF = { HAS_FUNCTIONS: 1, HAS_DECORATIONS: 2, ALL: 1, NONE: 0, MOVE: 4, MINIMIZE: 8, CLOSE: 32 };
const SIZE_HINTS = { LENGTH: 18, HAS_MIN_SIZE: 16, MIN_WIDTH_INDEX: 5, MIN_HEIGHT_INDEX: 6 };

/** One of the browser's windows, controlled through the window manager. */
export class XWindow implements NativeWindow {
  static async create(connection: XConnection, id: number, options: XWindowOptions): Promise<XWindow> {
    const window = new XWindow(connection, id, options);
    await connection.watchProperties(id);
    await Promise.all([window._applyHints(), window._addStates()]);
    return window;
  }

  /** The window manager forgets the states of a hidden window, such as "maximised" and "on top". */
  private _savedStates: number[] = [];

  constructor(
    private readonly _connection: XConnection,
    private readonly _id: number,
    private readonly _options: XWindowOptions,
  ) {}

  async show(): Promise<void> {
    const states = new Set([...this._savedStates, ...(await this._getStyleStates())]);
    await this._connection.writeNumbers(this._id, '_NET_WM_STATE', 'ATOM', [...states]);
    if (this._options.style.isOnAllWorkspaces) {
      await this._connection.writeNumbers(this._id, '_NET_WM_DESKTOP', 'CARDINAL', [ALL_WORKSPACES]);
    }
    // Window managers focus a new window unless it says that it doesn't appear at the user's request.
    if (this._options.style.takesFocus === false) {
      await this._connection.writeNumbers(this._id, '_NET_WM_USER_TIME', 'CARDINAL', [NO_USER_REQUEST]);
    }
    await this._connection.request((client, done) => client.MapWindow(this._id, done));
  }

  async hide(): Promise<void> {
    const { _connection: connection, _id: id } = this;
    const minimized = await connection.getAtom('_NET_WM_STATE_HIDDEN');
    const fullScreen = await connection.getAtom('_NET_WM_STATE_FULLSCREEN');
    // A window leaves full screen before it is hidden, but the window manager may take longer than Chromium says.
    await connection.waitFor(async () => {
      this._savedStates = await connection.readNumbers(id, '_NET_WM_STATE');
      return !this._savedStates.includes(fullScreen) || undefined;
    }, LEAVE_FULL_SCREEN_TIMEOUT);
    this._savedStates = this._savedStates.filter((state) => state !== minimized && state !== fullScreen);
    await connection.request((client, done) => client.UnmapWindow(id, done));
    // A minimised window is already unmapped, so the server doesn't tell the window manager by itself.
    await connection.sendToWindowManager({ name: 'UnmapNotify', event: connection.root, wid: id });
    // A window that is mapped again before the window manager has released it could stay hidden.
    await connection.waitFor(async () => {
      const [state = WITHDRAWN] = await connection.readNumbers(id, 'WM_STATE');
      return state === WITHDRAWN || undefined;
    }, WITHDRAW_TIMEOUT);
  }

  raise(): Promise<void> {
    return this._connection.askWindowManager(this._id, '_NET_ACTIVE_WINDOW', [FROM_PAGER]);
  }

  private async _applyHints(): Promise<void> {
    const { style, scale, icon } = this._options;
    const { isFrameless = false, isResizable = true, minWidth = 0, minHeight = 0 } = style;
    const updates = [this._keepProperty('_NET_WM_ICON', 'CARDINAL', () => icon)];
    if (isFrameless || !isResizable) {
      const hints = [
        MOTIF.HAS_FUNCTIONS | MOTIF.HAS_DECORATIONS,
        isResizable ? MOTIF.ALL : MOTIF.MOVE | MOTIF.MINIMIZE | MOTIF.CLOSE,
        isFrameless ? MOTIF.NONE : MOTIF.ALL,
        0,
        0,
      ];
      updates.push(this._keepProperty('_MOTIF_WM_HINTS', '_MOTIF_WM_HINTS', () => hints));
    }
    if (minWidth > 0 || minHeight > 0) {
      const merge = (hints: number[]) => addMinimumSize(hints, minWidth * scale, minHeight * scale);
      updates.push(this._keepProperty('WM_NORMAL_HINTS', 'WM_SIZE_HINTS', merge));
    }
    await Promise.all(updates);
  }

  /** Sets a property, and sets it again whenever Chromium overwrites it. */
  private async _keepProperty(
    name: string,
    type: string,
    getValue: (current: number[]) => number[],
  ): Promise<void> {
    const { _connection: connection, _id: id } = this;
    const update = async () => {
      const current = await connection.readNumbers(id, name);
      const value = getValue(current);
      if (!isDeepStrictEqual(value, current)) await connection.writeNumbers(id, name, type, value);
    };
    const property = await connection.getAtom(name);
    const off = connection.on('PropertyNotify', ({ wid, atom }) => {
      // The update fails once the window has been destroyed.
      if (wid === id && atom === property) update().catch(off);
    });
    await update();
  }

  private async _addStates(): Promise<void> {
    for (const state of await this._getStyleStates()) {
      await this._connection.askWindowManager(this._id, '_NET_WM_STATE', [ADD_STATE, state, 0, FROM_PAGER]);
    }
    if (this._options.style.isOnAllWorkspaces) {
      await this._connection.askWindowManager(this._id, '_NET_WM_DESKTOP', [ALL_WORKSPACES, FROM_PAGER]);
    }
  }

  private _getStyleStates(): Promise<number[]> {
    const { isAlwaysOnTop, skipTaskbar } = this._options.style;
    const names = [...(isAlwaysOnTop ? ['ABOVE'] : []), ...(skipTaskbar ? ['SKIP_TASKBAR'] : [])];
    return Promise.all(names.map((name) => this._connection.getAtom(`_NET_WM_STATE_${name}`)));
  }
}

/** Keeps the other hints, because they tell the window manager to leave the window in its place. */
function addMinimumSize(current: number[], width: number, height: number): number[] {
  const hints = Array.from({ length: SIZE_HINTS.LENGTH }, (_, index) => current[index] ?? 0);
  hints[0] = (current[0] ?? 0) | SIZE_HINTS.HAS_MIN_SIZE;
  hints[SIZE_HINTS.MIN_WIDTH_INDEX] = Math.round(width);
  hints[SIZE_HINTS.MIN_HEIGHT_INDEX] = Math.round(height);
  return hints;
}
