import { closeSync, mkdirSync, openSync, rmSync, statSync } from 'node:fs';
import { createConnection, createServer, type Server } from 'node:net';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';

const TAKEOVER_TIMEOUT = 5000;
const RETRY_DELAY = 50;

/** Unix limits the length of a socket's path. */
const MAX_SOCKET_PATH_LENGTH = 100;

function getSocketPath(folder: string): string {
  if (process.platform === 'win32') return `\\\\.\\pipe\\velmo-${Buffer.from(folder).toString('base64url')}`;
  const path = join(folder, 'instance');
  const isTooLong = Buffer.byteLength(path) > MAX_SOCKET_PATH_LENGTH;
  return isTooLong && process.platform === 'linux' ? `/proc/self/fd/${openSync(folder, 'r')}/instance` : path;
}

function parseCommandLine(text: string): string[] | undefined {
  try {
    const commandLine: unknown = JSON.parse(text);
    return Array.isArray(commandLine) ? commandLine.map(String) : undefined;
  } catch {
    // The connection only checked whether this instance is running.
    return undefined;
  }
}

const isError = (error: unknown, ...codes: string[]) =>
  codes.includes((error as NodeJS.ErrnoException).code ?? '');

/**
 * Allows only one instance per data folder. The first instance listens on a socket in that folder, and later
 * instances send it their command line. The system closes the socket of a killed process, so a stale lock is
 * detected without a timeout.
 */
export class InstanceLock {
  private _path = '';
  private _server: Server | undefined;

  constructor(
    private readonly _folder: string,
    private readonly _onSecondInstance: (commandLine: string[]) => void,
  ) {}

  /** Resolves to false if another instance holds the lock. */
  async take(commandLine: string[]): Promise<boolean> {
    mkdirSync(this._folder, { recursive: true });
    this._path = getSocketPath(this._folder);
    for (;;) {
      if (await this._listen()) return true;
      if (await this._notifyOwner(commandLine)) return false;
      await this._removeSocketOfKilledOwner();
    }
  }

  release(): void {
    this._server?.close();
    this._server = undefined;
  }

  private _listen(): Promise<boolean> {
    const server = createServer({ allowHalfOpen: true }, (connection) => {
      let text = '';
      connection.setEncoding('utf8');
      connection.on('data', (chunk) => {
        text += chunk;
      });
      connection.on('end', () => {
        connection.end('told');
        const commandLine = parseCommandLine(text);
        if (commandLine) this._onSecondInstance(commandLine);
      });
      // The other instance may be killed while it is connected.
      connection.on('error', () => {});
    });
    return new Promise((resolve, reject) => {
      server.once('error', (error) => {
        if (isError(error, 'EADDRINUSE')) resolve(false);
        else reject(error);
      });
      server.listen(this._path, () => {
        this._server = server;
        server.unref();
        resolve(true);
      });
    });
  }

  /** Resolves to false if no instance is listening on the socket. */
  private _notifyOwner(commandLine: string[]): Promise<boolean> {
    return new Promise((resolve, reject) => {
      const connection = createConnection(this._path);
      connection.once('error', (error) => {
        if (isError(error, 'ECONNREFUSED', 'ENOENT', 'ECONNRESET', 'EPIPE')) resolve(false);
        else reject(error);
      });
      connection.once('data', () => {
        connection.destroy();
        resolve(true);
      });
      connection.once('close', () => resolve(false));
      connection.end(JSON.stringify(commandLine));
    });
  }

  /**
   * A lock file ensures that only one instance does this at a time. Otherwise a second instance could remove
   * the socket that the first has just created.
   */
  private async _removeSocketOfKilledOwner(): Promise<void> {
    const takeover = `${this._path}.takeover`;
    try {
      closeSync(openSync(takeover, 'wx'));
    } catch (error) {
      if (!isError(error, 'EEXIST')) throw error;
      const age = Date.now() - (statSync(takeover, { throwIfNoEntry: false })?.mtimeMs ?? 0);
      if (age > TAKEOVER_TIMEOUT) rmSync(takeover, { force: true });
      await wait(RETRY_DELAY);
      return;
    }
    try {
      if (!(await this._isOwned())) rmSync(this._path, { force: true });
    } finally {
      rmSync(takeover, { force: true });
    }
  }

  private _isOwned(): Promise<boolean> {
    return new Promise((resolve) => {
      const connection = createConnection(this._path, () => {
        connection.destroy();
        resolve(true);
      });
      connection.once('error', () => resolve(false));
    });
  }
}
