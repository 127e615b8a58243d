import { existsSync, readFileSync } from 'node:fs';
import { mkdir, rename, rm, writeFile } from 'node:fs/promises';
import { homedir } from 'node:os';
import { basename, join, parse } from 'node:path';
import { logError, logErrorBound } from '../../base/logError';
import type { EndedDownload, ShellDownloads, Unsubscribe } from '../DesktopShell';
import { EventListeners } from '../EventListeners';
import type { DevToolsEvent, DevToolsPipe } from './DevToolsPipe';
import { openFolderInSystem } from './openInSystem';

/** Returns the folder that the user's file manager shows as the one for downloads. */
export function findDownloadsFolder(home = homedir(), configFolder = process.env.XDG_CONFIG_HOME): string {
  const settings = join(configFolder || join(home, '.config'), 'user-dirs.dirs');
  const text = process.platform === 'linux' && existsSync(settings) ? readFileSync(settings, 'utf8') : '';
  const [, path] = /^XDG_DOWNLOAD_DIR="(.+)"$/m.exec(text) ?? [];
  return path?.replace(/^\$HOME/, () => home) ?? join(home, 'Downloads');
}

/** In bytes. File systems accept 255 for a whole name, which also contains the ending and perhaps a number. */
const MAX_LENGTH = { name: 200, ending: 40 };

function truncateBytes(text: string, maxLength: number): string {
  // A character that was cut in two is left out as if the rest of it followed.
  return new TextDecoder().decode(Buffer.from(text).subarray(0, maxLength), { stream: true });
}

/** Renames the file, and adds a number to the name if another file has it. Resolves to the name. */
async function moveToFreeName(path: string, folder: string, wantedName: string): Promise<string> {
  const parts = parse(basename(wantedName));
  const name = truncateBytes(parts.name, MAX_LENGTH.name);
  const ext = truncateBytes(parts.ext, MAX_LENGTH.ending);
  for (let number = 0; ; number++) {
    const candidate = `${name}${number > 0 ? ` (${number})` : ''}${ext}`;
    try {
      // Unlike `rename`, this fails if the name is taken.
      await writeFile(join(folder, candidate), '', { flag: 'wx' });
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === 'EEXIST') continue;
      throw error;
    }
    await rename(path, join(folder, candidate));
    return candidate;
  }
}

interface Download {
  readonly url: string;
  readonly suggestedFilename: string;
}

/** How much of a file one message of the DevTools protocol carries, in bytes. */
const CHUNK_SIZE = 1_000_000;

/**
 * Saves what the pages download in the user's folder for downloads. Chromium would show an animation and a list, so it
 * refuses each download, and this class reads the content from the page instead.
 */
export class ChromiumDownloads implements ShellDownloads {
  private readonly _events = new EventListeners();
  /** By Chromium's IDs. */
  private readonly _started = new Map<string, Download>();

  constructor(
    private readonly _pipe: DevToolsPipe,
    private readonly _folder: string,
    /** Returns the session of one of the application's own pages, which can all read the same URLs. */
    private readonly _findPageSession: () => string | undefined,
  ) {}

  start(): void {
    this._pipe.sendAndForget('Browser.setDownloadBehavior', { behavior: 'deny', eventsEnabled: true });
  }

  on(event: 'end', listener: (download: EndedDownload) => void): Unsubscribe {
    return this._events.on(event, listener);
  }

  async openFolder(): Promise<boolean> {
    await mkdir(this._folder, { recursive: true }).catch(logErrorBound('ChromiumDownloads'));
    return openFolderInSystem(this._folder);
  }

  handleEvent({ method, params }: DevToolsEvent): void {
    const { guid: id, state } = params;
    if (method === 'Browser.downloadWillBegin') this._started.set(id, params as Download);
    else if (method === 'Browser.downloadProgress' && state !== 'inProgress') {
      const download = this._started.get(id);
      this._started.delete(id);
      // A test driver that has taken over the downloads lets Chromium complete them.
      if (download && state === 'canceled') void this._save(id, download);
    }
  }

  private async _save(id: string, { url, suggestedFilename }: Download): Promise<void> {
    const path = join(this._folder, `${id}.part`);
    let savedName: string | undefined;
    try {
      await mkdir(this._folder, { recursive: true });
      await writeFile(path, this._read(url));
      savedName = await moveToFreeName(path, this._folder, suggestedFilename);
    } catch (error) {
      logError(error, 'ChromiumDownloads');
      await rm(path, { force: true }).catch(() => {});
    }
    const folder = basename(this._folder);
    this._events.emit('end', {
      name: savedName ?? suggestedFilename,
      folder,
      isSaved: savedName !== undefined,
    });
  }

  private async *_read(url: string): AsyncGenerator<Buffer> {
    const session = this._findPageSession();
    const expression = `fetch(${JSON.stringify(url)}).then((response) => {
      if (!response.ok) throw new Error('HTTP status ' + response.status);
      return response.blob();
    })`;
    const { result, exceptionDetails } = await this._pipe.send(
      'Runtime.evaluate',
      { expression, awaitPromise: true },
      session,
    );
    if (exceptionDetails) throw new Error(`The page can't read the file. ${result.description}`);
    const { uuid } = await this._pipe.send('IO.resolveBlob', { objectId: result.objectId }, session);
    const handle = `blob:${uuid}`;
    for (let isEnd = false; !isEnd; ) {
      const { data, base64Encoded, eof } = await this._pipe.send(
        'IO.read',
        { handle, size: CHUNK_SIZE },
        session,
      );
      yield Buffer.from(data, base64Encoded ? 'base64' : 'utf8');
      isEnd = eof;
    }
    this._pipe.sendAndForget('IO.close', { handle }, session);
    this._pipe.sendAndForget('Runtime.releaseObject', { objectId: result.objectId }, session);
  }
}
