import { once } from 'es-toolkit';
import { decodePng } from '../../decodePng';
import icon32 from '../../images/icon-32.png?inline';
import icon64 from '../../images/icon-64.png?inline';
import icon128 from '../../images/icon-128.png?inline';
import type { NativeWindow, NativeWindows, WindowStyle } from '../../NativeDesktop';
import { catchNextWindow } from './catchNextWindow';
import type { XConnection } from './XConnection';
import { XWindow } from './XWindow';

/** In milliseconds. */
const CLAIM_TIMEOUT = 10_000;
const PROPERTIES_TIMEOUT = 500;
const DEFAULT_DPI = 96;

/** Finds the browser's windows among those that the window manager lists. */
export class XWindows implements NativeWindows {
  /** Rejects if there is no window manager, without which windows can be neither found nor raised. */
  static async create(connection: XConnection): Promise<XWindows> {
    const { root } = connection;
    const managers = await connection.readNumbers(root, '_NET_SUPPORTING_WM_CHECK');
    if (managers.length === 0) throw new Error('There is no window manager');
    const dpi = /^Xft\.dpi:\s*([\d.]+)/m.exec(await connection.readText(root, 'RESOURCE_MANAGER'))?.[1];
    return new XWindows(connection, Number(dpi ?? DEFAULT_DPI) / DEFAULT_DPI);
  }

  private readonly _claimed = new Set<number>();
  /** Windows that started hidden. */
  private readonly _hidden = new Set<number>();
  private readonly _getIcon = once(() => [icon128, icon64, icon32].flatMap(encodeIcon));
  /** Claims run one after another, so that they get the windows in the order in which these were opened. */
  private _lastClaim: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly _connection: XConnection,
    private readonly _scale: number,
  ) {}

  startNextHidden(browserPid: number, signal: AbortSignal): void {
    const matches = async (id: number) => {
      const find = () => this._readAppName(id, browserPid);
      // Chromium sets the properties just after it has created the window. Reading fails if it has been destroyed.
      const name = await this._connection.waitFor(find, PROPERTIES_TIMEOUT).catch(() => undefined);
      // A window that a page opens has the same name as its opener, and is never claimed.
      return name !== undefined && !(await this._readAppNames([...this._claimed], browserPid)).includes(name);
    };
    catchNextWindow(this._connection, matches, signal).then(
      (id) => {
        if (id === undefined) return;
        this._hidden.add(id);
        this._connection.retryWaits();
      },
      // The window has been destroyed.
      () => {},
    );
  }

  async claim(
    browserPid: number,
    style: WindowStyle,
    signal?: AbortSignal,
  ): Promise<NativeWindow | undefined> {
    // Null ends the wait, which would otherwise take the window that opens next.
    const find = async () => (signal?.aborted ? null : this._take(browserPid));
    const found = this._lastClaim.then(() => this._connection.waitFor(find, CLAIM_TIMEOUT));
    this._lastClaim = found.catch(() => {});
    const id = await found;
    if (id == null) return undefined;
    const options = { style, scale: this._scale, icon: this._getIcon() };
    const window = await XWindow.create(this._connection, id, options);
    // Two windows were opened at the same time, and this one was hidden in place of the other.
    if (this._hidden.delete(id) && style.isShown !== false) await window.show();
    return window;
  }

  private async _take(browserPid: number): Promise<number | undefined> {
    const listed = await this._connection.readNumbers(this._connection.root, '_NET_CLIENT_LIST');
    // Hidden windows are not listed.
    const ids = [...new Set([...this._claimed, ...this._hidden, ...listed])];
    const names = await this._readAppNames(ids, browserPid);
    for (const [index, id] of ids.entries()) {
      const name = names[index];
      if (name === undefined) {
        this._claimed.delete(id);
        this._hidden.delete(id);
      }
      // A window that a page opens has the same name as its opener, which comes first.
      else if (!this._claimed.has(id) && names.indexOf(name) === index) {
        this._claimed.add(id);
        return id;
      }
    }
    return undefined;
  }

  private _readAppNames(ids: number[], browserPid: number): Promise<(string | undefined)[]> {
    // Reading fails if a window has been destroyed.
    return Promise.all(ids.map((id) => this._readAppName(id, browserPid).catch(() => undefined)));
  }

  /** Chromium names an app window after its URL. Resolves to undefined for dialogs and all other windows. */
  private async _readAppName(id: number, browserPid: number): Promise<string | undefined> {
    const [[pid], windowClass, role] = await Promise.all([
      this._connection.readNumbers(id, '_NET_WM_PID'),
      this._connection.readText(id, 'WM_CLASS'),
      this._connection.readText(id, 'WM_WINDOW_ROLE'),
    ]);
    return pid === browserPid && role === 'pop-up' ? windowClass.split('\0')[0] : undefined;
  }
}

/** The width, the height and one ARGB value for each pixel. */
function encodeIcon(dataUrl: string): number[] {
  const { width, height, pixels } = decodePng(dataUrl);
  const toArgb = (rgba: number) => ((rgba >>> 8) | (rgba << 24)) >>> 0;
  return [
    width,
    height,
    ...Array.from({ length: width * height }, (_, index) => toArgb(pixels.readUInt32BE(index * 4))),
  ];
}
