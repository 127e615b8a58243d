import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { findFreePort } from './findFreePort';

const USERNAME = 'nora@example.com';
const PASSWORD = 'abcd-efgh-ijkl-mnop';

const PROPERTIES = `
  <D:resourcetype><D:collection/><C:calendar/></D:resourcetype>
  <C:supported-calendar-component-set><C:comp name="VEVENT"/></C:supported-calendar-component-set>`;

/** A real CalDAV server for tests, with one user. Its data is in a temporary folder. */
export class RadicaleServer {
  readonly username = USERNAME;
  readonly password = PASSWORD;

  static async start(program: string): Promise<RadicaleServer> {
    const folder = mkdtempSync(join(tmpdir(), 'velmo-radicale-'));
    const users = join(folder, 'users');
    writeFileSync(users, `${USERNAME}:${PASSWORD}\n`);
    const port = await findFreePort();
    const options = {
      'server-hosts': `127.0.0.1:${port}`,
      'storage-filesystem-folder': join(folder, 'data'),
      'auth-type': 'htpasswd',
      'auth-htpasswd-filename': users,
      'auth-htpasswd-encryption': 'plain',
      'auth-delay': '0',
      'logging-level': 'info',
    };
    const parameters = Object.entries(options).flatMap(([name, value]) => [`--${name}`, value]);
    const child = spawn(program, ['--config', '', ...parameters], { stdio: ['ignore', 'ignore', 'pipe'] });
    const server = new RadicaleServer(`http://127.0.0.1:${port}/`, child, folder);
    let log = '';
    for await (const chunk of child.stderr) {
      log += chunk;
      if (log.includes('server ready')) {
        // The log must still be read, or the server would block when its pipe is full.
        child.stderr.resume();
        return server;
      }
    }
    throw new Error(`Radicale didn't start: ${log}`);
  }

  constructor(
    readonly url: string,
    private readonly _child: ChildProcess,
    private readonly _folder: string,
  ) {}

  /** Returns the calendar's URL. */
  async addCalendar(path: string, name: string, order: number): Promise<string> {
    const body = `<?xml version="1.0"?>
      <D:mkcol xmlns:D="DAV:" xmlns:C="urn:ietf:params:xml:ns:caldav" xmlns:A="http://apple.com/ns/ical/"><D:set><D:prop>
        ${PROPERTIES}
        <D:displayname>${name}</D:displayname>
        <A:calendar-color>#FF2968FF</A:calendar-color><A:calendar-order>${order}</A:calendar-order>
      </D:prop></D:set></D:mkcol>`;
    const url = `${this.url}${encodeURIComponent(USERNAME)}/${path}/`;
    await this.request('MKCOL', url, body);
    return url;
  }

  /** Reads and writes the server's files directly. Returns the body of the response. */
  async request(method: string, url: string, body?: string): Promise<string> {
    const Authorization = `Basic ${Buffer.from(`${USERNAME}:${PASSWORD}`).toString('base64')}`;
    const response = await fetch(url, { method, headers: { Authorization }, ...(body && { body }) });
    const text = await response.text();
    if (!response.ok) throw new Error(`${method} ${url}: ${response.status} ${text}`);
    return text;
  }

  async stop(): Promise<void> {
    if (this._child.exitCode === null) {
      this._child.kill();
      await once(this._child, 'exit');
    }
    rmSync(this._folder, { recursive: true, force: true });
  }
}
