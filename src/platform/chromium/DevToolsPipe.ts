import { type ChildProcess, spawn } from 'node:child_process';
import type { Readable, Writable } from 'node:stream';

// biome-ignore lint/suspicious/noExplicitAny: the protocol's hundreds of shapes are read where they are used.
export type ProtocolObject = Record<string, any>;

export interface DevToolsEvent {
  method: string;
  params: ProtocolObject;
  /** The page it came from; absent when the browser itself speaks. */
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

/** Talks to a Chromium of ours over its DevTools pipe. The browser ends when the pipe closes, however this process dies. */
export class DevToolsPipe {
  onEvent: (event: DevToolsEvent) => void = () => {};
  /** Settles when the browser has gone, with what went wrong. */
  readonly ended: Promise<Error | undefined>;

  private readonly _calls = new Map<number, Call>();
  private _lastId = 0;
  private _child: ChildProcess | undefined;
  private _input: Writable | undefined;
  /** What is said before the start goes out with it. */
  private _queued: string[] = [];
  private _unfinished: Buffer[] = [];
  private _isEnded = false;
  private _resolveEnded!: (error: Error | undefined) => void;

  constructor() {
    this.ended = new Promise((resolve) => {
      this._resolveEnded = resolve;
    });
  }

  get isStarted(): boolean {
    return this._child !== undefined;
  }

  start(program: string, parameters: readonly string[]): void {
    const child = spawn(program, ['--remote-debugging-pipe', ...parameters], {
      stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
      // Ctrl+C in the terminal would else end it before its pages have handed over what they hold.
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
      this._end(code === 0 ? undefined : new Error(`Chromium ended with code ${code}\n${stderrTail}`.trim()));
    });
    // The end of the process tells more.
    input.on('error', () => {});
    output.on('data', (chunk: Buffer) => this._read(chunk));
    this._input = input;
    for (const text of this._queued) input.write(text);
    this._queued = [];
  }

  send(method: string, parameters: object = {}, sessionId?: string): Promise<ProtocolObject> {
    if (this._isEnded) return Promise.reject(new Error(`${method}: Chromium has ended`));
    return new Promise((resolve, reject) => {
      const id = ++this._lastId;
      this._calls.set(id, { method, resolve, reject });
      const text = `${JSON.stringify({ id, method, params: parameters, sessionId })}\0`;
      if (this._input) this._input.write(text);
      else this._queued.push(text);
    });
  }

  /** For what fails only when its page or the browser has gone, and then no longer matters. */
  sendAndForget(method: string, parameters?: object, sessionId?: string): void {
    this.send(method, parameters, sessionId).catch(() => {});
  }

  kill(): void {
    this._child?.kill('SIGKILL');
  }

  /** Messages end with a zero byte, wherever the chunks are cut. */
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
    for (const { method, reject } of this._calls.values()) reject(new Error(`${method}: Chromium has ended`));
    this._calls.clear();
    this._resolveEnded(error);
  }
}
