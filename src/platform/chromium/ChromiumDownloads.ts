import { existsSync, readFileSync } from 'node:fs';
import { mkdir, rename, rm, writeFile } from 'node:fs/promises';
import { homedir } from 'node:os';
import { basename, join, parse } from 'node:path';
import { logErrorBound } from '../../base/logError';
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

/** Saves what the pages download in the user's folder for downloads, without Chromium's own list of downloads. */
export class ChromiumDownloads implements ShellDownloads {
  private readonly _events = new EventListeners();
  /** The names of the running downloads, by Chromium's IDs. */
  private readonly _names = new Map<string, string>();

  constructor(
    private readonly _pipe: DevToolsPipe,
    private readonly _folder: string,
  ) {}

  start(): void {
    this._pipe.sendAndForget('Browser.setDownloadBehavior', {
      // Chromium would overwrite an existing file if it used the real name.
      behavior: 'allowAndName',
      downloadPath: this._folder,
      eventsEnabled: true,
    });
  }

  on(event: 'end', listener: (download: EndedDownload) => void): Unsubscribe {
    return this._events.on(event, listener);
  }

  async openFolder(): Promise<boolean> {
    await mkdir(this._folder, { recursive: true }).catch(logErrorBound('ChromiumDownloads'));
    return openFolderInSystem(this._folder);
  }

  handleEvent({ method, params }: DevToolsEvent): void {
    if (method === 'Browser.downloadWillBegin') this._names.set(params.guid, params.suggestedFilename);
    else if (method === 'Browser.downloadProgress' && params.state !== 'inProgress') {
      void this._finish(params.guid, params.state === 'completed');
    }
  }

  private async _finish(id: string, isComplete: boolean): Promise<void> {
    const name = this._names.get(id);
    const path = join(this._folder, id);
    // A test driver may have taken over the downloads.
    if (!name || !this._names.delete(id) || (isComplete && !existsSync(path))) return;
    const savedName = isComplete
      ? await moveToFreeName(path, this._folder, name).catch(logErrorBound('ChromiumDownloads'))
      : undefined;
    // Nobody would recognise the file under Chromium's ID.
    if (savedName === undefined) await rm(path, { force: true }).catch(logErrorBound('ChromiumDownloads'));
    const folder = basename(this._folder);
    this._events.emit('end', { name: savedName ?? name, folder, isSaved: savedName !== undefined });
  }
}
