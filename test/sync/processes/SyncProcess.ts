import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { build } from 'vite';
import type { ClientOptions, Command, ServiceOptions } from './syncProcessMain';

const FOLDER = '.build/sync-processes';

/** The service or a client as a program of its own, which can be killed. */
export class SyncProcess {
  /** Once, before the first starts. */
  static async build(): Promise<void> {
    const input = 'test/sync/processes/syncProcessMain.ts';
    await build({
      configFile: 'config/vite.node.ts',
      logLevel: 'warn',
      build: { outDir: FOLDER, ssr: input, rollupOptions: { input } },
    });
  }

  private _child!: ChildProcess;
  private _ended!: Promise<unknown>;

  constructor(private readonly _options: ServiceOptions | ClientOptions) {}

  /** Gives what it says first: the service its address. */
  start(): Promise<unknown> {
    this._child = fork(`${FOLDER}/syncProcessMain.js`, [JSON.stringify(this._options)], {
      execArgv: [],
      stdio: ['ignore', 'ignore', 'ignore', 'ipc'],
    });
    this._ended = once(this._child, 'exit');
    return this._nextMessage();
  }

  /** Waits until it is carried out. */
  command(command: Command): Promise<unknown> {
    this._child.send(command);
    return this._nextMessage();
  }

  async quit(): Promise<void> {
    this._child.send({ quit: true } satisfies Command);
    await this._ended;
  }

  async kill(): Promise<void> {
    this._child.kill('SIGKILL');
    await this._ended;
  }

  private _nextMessage(): Promise<unknown> {
    const child = this._child;
    return new Promise((resolve, reject) => {
      const fail = (code: number | null) => reject(new Error(`The process has ended by itself (${code})`));
      child.once('exit', fail).once('message', (message) => {
        child.off('exit', fail);
        resolve(message);
      });
    });
  }
}
