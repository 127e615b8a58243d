import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { build } from 'vite';
import type { ClientRole, Order, ServiceRole } from './runRole';

const FOLDER = '.build/sync-roles';

/** The service or a client as a program of its own, which can be killed. */
export class RoleProcess {
  /** Once, before the first starts. */
  static async build(): Promise<void> {
    const input = 'test/sync/processes/runRole.ts';
    await build({
      configFile: 'config/vite.node.ts',
      logLevel: 'warn',
      build: { outDir: FOLDER, ssr: input, rollupOptions: { input } },
    });
  }

  private _child!: ChildProcess;
  private _ended!: Promise<unknown>;

  constructor(private readonly _role: ServiceRole | ClientRole) {}

  /** Gives what it says first: the service its address. */
  start(): Promise<unknown> {
    this._child = fork(`${FOLDER}/runRole.js`, [JSON.stringify(this._role)], {
      execArgv: [],
      stdio: ['ignore', 'ignore', 'ignore', 'ipc'],
    });
    this._ended = once(this._child, 'exit');
    return this._hear();
  }

  /** Waits until it is carried out. */
  order(order: Order): Promise<unknown> {
    this._child.send(order);
    return this._hear();
  }

  async quit(): Promise<void> {
    this._child.send({ quit: true } satisfies Order);
    await this._ended;
  }

  async kill(): Promise<void> {
    this._child.kill('SIGKILL');
    await this._ended;
  }

  private _hear(): Promise<unknown> {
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
