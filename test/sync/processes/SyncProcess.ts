import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { build } from 'vite';
import type { ClientOptions, Command, ServiceOptions } from './syncProcessMain';

const FOLDER = '.build/sync-processes';

/** Runs the service or a client in a child process, so that a test can kill it. */
export class SyncProcess {
  /** Builds the child's entry point. Call once before starting any process. */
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

  /** Resolves with the child's first message, which for the service is its origin. */
  start(): Promise<unknown> {
    this._child = fork(`${FOLDER}/syncProcessMain.js`, [JSON.stringify(this._options)], {
      execArgv: [],
      stdio: ['ignore', 'ignore', 'ignore', 'ipc'],
    });
    this._ended = once(this._child, 'exit');
    return this._nextMessage();
  }

  /** Sends a command and waits for its result. */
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
      const fail = (code: number | null) => reject(new Error(`The process exited unexpectedly (${code})`));
      child.once('exit', fail).once('message', (message) => {
        child.off('exit', fail);
        resolve(message);
      });
    });
  }
}
