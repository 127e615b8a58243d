import type { XConnection } from './XConnection';

/** The class that Chromium's windows get from Velmo's launch. In the user's own browser they have another one. */
const WINDOW_CLASS = 'Velmo';
const DEFAULT_TITLE = 'Velmo';

/**
 * Until a page has a title, Chromium uses its address, such as "localhost/renderer/index.html" or, before the page has
 * loaded, "localhost_/renderer/index.html".
 */
const ADDRESS = /^(localhost[_/]|data:|_)/;
/** The address of the blank page in which a window opens contains the window's title. */
const BLANK_PAGE = /^(?:data:|_)(.+),$/;

/**
 * Keeps addresses out of the title bars and the taskbar. Chromium names a new window some time before it displays it, so
 * that the first address is replaced unseen.
 */
export class TitleCorrector {
  static async create(connection: XConnection): Promise<TitleCorrector> {
    const corrector = new TitleCorrector(connection);
    const properties = await Promise.all(
      ['_NET_WM_NAME', 'WM_CLASS'].map((name) => connection.getAtom(name)),
    );
    connection.on('PropertyNotify', ({ wid, atom }) => {
      if (properties.includes(atom)) corrector._update(wid);
    });
    connection.on('CreateNotify', ({ wid }) => corrector._follow(wid));
    await connection.watchNewWindows();
    for (const id of await connection.readNumbers(connection.root, '_NET_CLIENT_LIST')) corrector._follow(id);
    return corrector;
  }

  /** The last title of each window that was not an address. */
  private readonly _titles = new Map<number, string>();

  constructor(private readonly _connection: XConnection) {}

  private _follow(id: number): void {
    this._connection.watchProperties(id).then(() => this._update(id), ignoreClosedWindow);
  }

  private _update(id: number): void {
    this._correct(id).catch(ignoreClosedWindow);
  }

  private async _correct(id: number): Promise<void> {
    const [title, windowClass] = await Promise.all([
      this._connection.readText(id, '_NET_WM_NAME'),
      this._connection.readText(id, 'WM_CLASS'),
    ]);
    if (!title || !windowClass) return;
    if (windowClass.split('\0')[1] !== WINDOW_CLASS) {
      await this._connection.ignoreProperties(id);
      return;
    }
    if (ADDRESS.test(title)) {
      const corrected = BLANK_PAGE.exec(title)?.[1] ?? this._titles.get(id) ?? DEFAULT_TITLE;
      await this._connection.writeText(id, '_NET_WM_NAME', corrected);
    } else this._titles.set(id, title);
  }
}

function ignoreClosedWindow(): void {}
