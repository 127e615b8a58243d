import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { createReadStream, readFileSync } from 'node:fs';
import { mkdir, readdir, rename, rm, writeFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { logError } from '../../base/logError';
import type { AvailableUpdate, ShellApp, ShellUpdater } from '../DesktopShell';
import { EventListeners } from '../EventListeners';

/** In milliseconds. A download has no limit of its own, because `fetch` gives up on a stalled connection. */
const CHECK_TIMEOUT = 30_000;

export interface UpdateSettings {
  /** The URL of the folder that contains "latest.json", without a trailing slash. */
  feedUrl: string;
  /** The program that installs an update. It gets the path of the package as its argument. */
  installer: string;
  installedVersion: string;
}

interface Options extends UpdateSettings {
  app: Pick<ShellApp, 'on' | 'quit'>;
  platform: 'darwin' | 'win32';
  /** The folder for downloaded packages. Everything else in it is deleted. */
  folder: string;
}

interface Release {
  version: string;
  url: URL;
  size: number;
  /** In base64. */
  sha512: string;
}

interface VerifiedPackage extends Pick<Release, 'sha512'> {
  path: string;
}

/** Downloads new versions from the update feed and passes them to the installer once they are verified. */
export class FeedUpdater extends EventListeners implements ShellUpdater {
  static create(options: Options): FeedUpdater {
    const updater = new FeedUpdater(options);
    options.app.on('before-quit', () => {
      if (!updater.installsOnQuit) return;
      updater._startInstaller().catch((error) => logError(error, 'FeedUpdater: install on quit'));
    });
    return updater;
  }

  installsOnQuit = true;
  private _package: VerifiedPackage | undefined;
  private _installing: Promise<unknown> | undefined;

  constructor(private readonly _options: Options) {
    super();
  }

  async check(): Promise<AvailableUpdate | undefined> {
    const release = await this._findRelease();
    if (release) return { version: release.version, download: () => this._download(release) };
    // An update that the feed has withdrawn since its download must not be installed.
    await this._keepOnly(undefined);
    return undefined;
  }

  async quitAndInstall(): Promise<void> {
    if (!this._package) throw new Error('FeedUpdater#quitAndInstall(): No update has been downloaded');
    await this._startInstaller();
    this._options.app.quit();
  }

  private async _findRelease(): Promise<Release | undefined> {
    const { feedUrl, platform, installedVersion } = this._options;
    const url = `${feedUrl}/latest.json?platform=${platform === 'darwin' ? 'mac' : 'win'}`;
    const response = await fetch(url, { redirect: 'error', signal: AbortSignal.timeout(CHECK_TIMEOUT) });
    if (response.status === 404) return undefined;
    if (!response.ok) throw new Error(`The update feed responded with status ${response.status}`);
    const release = parseRelease(await response.json(), url);
    const isPrerelease = release.version.includes('-');
    // A lower version is accepted, so that a bad release can be rolled back.
    return release.version === installedVersion || isPrerelease ? undefined : release;
  }

  private async _download(release: Release): Promise<void> {
    const { folder } = this._options;
    // The name is derived from the hash, so that the feed can't choose a path.
    const extension = /^\.\w+$/.exec(extname(release.url.pathname))?.[0] ?? '';
    const name = `velmo-${Buffer.from(release.sha512, 'base64').toString('hex', 0, 8)}${extension}`;
    const path = join(folder, name);
    await mkdir(folder, { recursive: true });
    if (!(await isIntact(path, release))) {
      if (this._package?.path === path) this._package = undefined;
      await rm(path, { force: true });
      await downloadPackage(release, path);
    }
    await this._keepOnly({ path, sha512: release.sha512 });
  }

  /** Makes `kept` the package to install and deletes all others, unless an installer is using one of them. */
  private async _keepOnly(kept: VerifiedPackage | undefined): Promise<void> {
    if (this._installing) return;
    this._package = kept;
    const { folder } = this._options;
    await mkdir(folder, { recursive: true });
    const others = (await readdir(folder))
      .map((name) => join(folder, name))
      .filter((path) => path !== kept?.path);
    await Promise.all(others.map((path) => rm(path, { force: true, recursive: true })));
  }

  /** Starts at most one installer. It is started synchronously, because the process may be about to exit. */
  private async _startInstaller(): Promise<void> {
    if (!this._package) return;
    if (!this._installing) {
      const { path, sha512 } = this._package;
      // The package may have been on the disk for a long time since it was verified.
      if (createHash('sha512').update(readFileSync(path)).digest('base64') !== sha512) {
        throw new Error('The stored update is corrupt');
      }
      this.emit('before-quit-for-update');
      const installer = spawn(this._options.installer, [path], { detached: true, stdio: 'ignore' });
      installer.unref();
      this._installing = once(installer, 'spawn');
    }
    try {
      await this._installing;
    } catch (error) {
      this._installing = undefined;
      throw error;
    }
  }
}

function parseRelease(data: unknown, feedUrl: string): Release {
  const { version, url, size, sha512 } = (data ?? {}) as Record<string, unknown>;
  if (
    typeof version !== 'string' ||
    typeof url !== 'string' ||
    typeof size !== 'number' ||
    typeof sha512 !== 'string'
  ) {
    throw new Error('The update feed is malformed');
  }
  const packageUrl = new URL(url, feedUrl);
  if (packageUrl.origin !== new URL(feedUrl).origin) {
    throw new Error('The update feed names a package on another server');
  }
  return { version, url: packageUrl, size, sha512 };
}

async function isIntact(path: string, { size, sha512 }: Release): Promise<boolean> {
  const hash = createHash('sha512');
  const file = createReadStream(path);
  try {
    for await (const chunk of file) hash.update(chunk);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return false;
    throw error;
  }
  return file.bytesRead === size && hash.digest('base64') === sha512;
}

/** The file appears at `path` only if it is complete and has the announced size and hash. */
async function downloadPackage(release: Release, path: string): Promise<void> {
  const { ok, status, body } = await fetch(release.url, { redirect: 'error' });
  if (!ok || !body) throw new Error(`The update's download responded with status ${status}`);
  async function* readUpToSize(chunks: AsyncIterable<Uint8Array>) {
    let size = 0;
    for await (const chunk of chunks) {
      size += chunk.length;
      if (size > release.size) throw new Error('The downloaded update is corrupt: it is too large');
      yield chunk;
    }
  }
  const partialPath = `${path}.partial`;
  try {
    // Unlike a stream, this has closed the file when it fails, so that nothing creates it after its removal.
    await writeFile(partialPath, readUpToSize(body));
    if (!(await isIntact(partialPath, release))) throw new Error('The downloaded update is corrupt');
    await rename(partialPath, path);
  } finally {
    await rm(partialPath, { force: true });
  }
}
