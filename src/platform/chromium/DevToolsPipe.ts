import { type ChildProcess, spawn } from 'node:child_process';
import type { Readable, Writable } from 'node:stream';

// biome-ignore lint/suspicious/noExplicitAny: the protocol's hundreds of shapes are read where they are used.
export type ProtocolObject = Record<string, any>;

export interface DevToolsEvent {
  method: string;
  params: ProtocolObject;
  /** The session of the page that emitted the event. Absent for browser-level events. */
  sessionId?: string;
}

interface CommandResponse {
  id: number;
  result?: ProtocolObject;
  error?: { message: string };
}

interface Call {
  method: string;
  resolve: (result: ProtocolObject) => void;
  reject: (error: Error) => void;
}

const MAX_STDERR_LENGTH = 2000;

/**
 * Spawns Chromium and communicates with it over the DevTools pipe. Chromium exits when the pipe closes, so it
 * cannot outlive this process.
 */
export class DevToolsPipe {
  onEvent: (event: DevToolsEvent) => void = () => {};
  /** Resolves when the browser has exited, with an error if it exited abnormally. */
  readonly ended: Promise<Error | undefined>;

  private readonly _calls = new Map<number, Call>();
  private _lastId = 0;
  private _child: ChildProcess | undefined;
  private _input: Writable | undefined;
  /** Commands that were sent before `start`. They are written as soon as the pipe exists. */
  private _queued: string[] = [];
  private _unfinished: Buffer[] = [];
  private _isEnded = false;
  private _hasReceived = false;
  private _resolveEnded!: (error: Error | undefined) => void;

  constructor() {
    this.ended = new Promise((resolve) => {
      this._resolveEnded = resolve;
    });
  }

  get isStarted(): boolean {
    return this._child !== undefined;
  }

  /** False if the program has exited without having been a browser, for example because there is no display. */
  get hasReceived(): boolean {
    return this._hasReceived;
  }

  start(program: string, parameters: readonly string[]): void {
    const child = spawn(program, ['--remote-debugging-pipe', ...parameters], {
      stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
      // Otherwise Ctrl+C in the terminal would kill Chromium before its pages have saved pending edits.
      detached: process.platform !== 'win32',
    });
    const [, , stderr, input, output] = child.stdio as [null, null, Readable, Writable, Readable];
    this._child = child;
    let stderrTail = '';
    stderr.on('data', (chunk) => {
      stderrTail = (stderrTail + chunk).slice(-MAX_STDERR_LENGTH);
    });
    child.once('error', (error) => this._end(error));
    child.once('close', (code) => {
      this._end(
        code === 0 ? undefined : new Error(`Chromium exited with code ${code}\n${stderrTail}`.trim()),
      );
    });
    // Ignore write errors, because the "close" event reports the cause in more detail.
    input.on('error', () => {});
    output.on('data', (chunk: Buffer) => this._read(chunk));
    this._input = input;
    for (const text of this._queued) input.write(text);
    this._queued = [];
  }

  send(method: string, parameters: object = {}, sessionId?: string): Promise<ProtocolObject> {
    if (this._isEnded) return Promise.reject(new Error(`${method}: Chromium has exited`));
    return new Promise((resolve, reject) => {
      const id = ++this._lastId;
      this._calls.set(id, { method, resolve, reject });
      const text = `${JSON.stringify({ id, method, params: parameters, sessionId })}\0`;
      if (this._input) this._input.write(text);
      else this._queued.push(text);
    });
  }

  /**
   * Sends a command and ignores failure. Use it for commands that only fail if the page or browser is gone.
   */
  sendAndForget(method: string, parameters?: object, sessionId?: string): void {
    this.send(method, parameters, sessionId).catch(() => {});
  }

  /**
   * Like `sendAndForget`, with a parameter "body" that consists of pieces of plain ASCII. They are written as they are,
   * because making a message of several megabytes from them takes longer than sending it.
   */
  sendWithBody(method: string, parameters: object, body: readonly Buffer[]): void {
    const input = this._input;
    if (!input || this._isEnded) return;
    const start = JSON.stringify({ id: ++this._lastId, method, params: { ...parameters, body: '' } });
    input.cork();
    input.write(start.slice(0, -'"}}'.length));
    for (const piece of body) input.write(piece);
    input.write('"}}\0');
    input.uncork();
  }

  kill(): void {
    this._child?.kill('SIGKILL');
  }

  /** Messages are terminated by a null byte and can span several chunks. */
  private _read(chunk: Buffer): void {
    let start = 0;
    for (let end = chunk.indexOf(0); end >= 0; end = chunk.indexOf(0, start)) {
      const text = Buffer.concat([...this._unfinished, chunk.subarray(start, end)]).toString();
      this._unfinished = [];
      start = end + 1;
      this._receive(JSON.parse(text));
    }
    if (start < chunk.length) this._unfinished.push(chunk.subarray(start));
  }

  private _receive(message: CommandResponse | DevToolsEvent): void {
    this._hasReceived = true;
    if (!('id' in message)) {
      this.onEvent(message);
      return;
    }
    const call = this._calls.get(message.id);
    this._calls.delete(message.id);
    if (message.error) call?.reject(new Error(`${call.method}: ${message.error.message}`));
    else call?.resolve(message.result ?? {});
  }

  private _end(error: Error | undefined): void {
    if (this._isEnded) return;
    this._isEnded = true;
    for (const { method, reject } of this._calls.values())
      reject(new Error(`${method}: Chromium has exited`));
    this._calls.clear();
    this._resolveEnded(error);
  }
}
