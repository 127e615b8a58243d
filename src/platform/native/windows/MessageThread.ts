import { once } from 'node:events';
import { Worker } from 'node:worker_threads';
import { logError } from '../../../base/logError';
import type { Unsubscribe } from '../../DesktopShell';
import { type Command, type Report, WM_READ_COMMANDS } from './messageLoopProtocol';
import { type Handle, PostMessage } from './win32';

/** In milliseconds. */
const STOP_TIMEOUT = 3000;

/** The main thread's end of the thread that runs `messageLoop.ts`. */
export class MessageThread {
  static async start(script: URL): Promise<MessageThread> {
    const isStopped = new Int32Array(new SharedArrayBuffer(Int32Array.BYTES_PER_ELEMENT));
    // The thread prints nothing, and connecting it to standard streams that don't exist would throw.
    const worker = new Worker(script, { workerData: isStopped, stdout: true, stderr: true });
    const [{ window }] = await once(worker, 'message');
    worker.on('error', (error) => logError(error, 'MessageThread'));
    const thread = new MessageThread(worker, window, isStopped);
    // Node waits for its threads when it exits, and cannot interrupt one that is waiting inside Windows.
    process.once('exit', () => thread.stop());
    return thread;
  }

  constructor(
    private readonly _worker: Worker,
    private readonly _window: Handle,
    private readonly _isStopped: Int32Array,
  ) {}

  send(command: Command): void {
    this._worker.postMessage(command);
    PostMessage(this._window, WM_READ_COMMANDS, 0, 0);
  }

  onReport(listener: (report: Report) => void): Unsubscribe {
    this._worker.on('message', listener);
    return () => this._worker.off('message', listener);
  }

  /**
   * Removes the tray icon and releases the hotkeys. It blocks until that is done, because the thread can no
   * longer run JavaScript once the process is exiting.
   */
  stop(): void {
    this.send({ type: 'stop' });
    Atomics.wait(this._isStopped, 0, 0, STOP_TIMEOUT);
  }
}
