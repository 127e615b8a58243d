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

interface Answer {
  id: number;
  result?: ProtocolObject;
  error?: { message: string };
}

interface Call {
  method: string;
  resolve: (result: ProtocolObject) => void;
  reject: (error: Error) => void;
}

/** Talks to a Chromium of ours over its DevTools pipe. The browser ends when the pipe closes, however this process dies. */
export class DevToolsPipe {
  static create(program: string, parameters: readonly string[]): DevToolsPipe {
    const child = spawn(program, ['--remote-debugging-pipe', ...parameters], {
      stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
    });
    const pipe = new DevToolsPipe(child, child.stdio[3] as Writable);
    (child.stdio[4] as Readable).on('data', (chunk: Buffer) => pipe._read(chunk));
    child.once('error', (error) => pipe._end(error));
    child.once('exit', () => pipe._end(new Error('Chromium has ended')));
    return pipe;
  }

  /** Settles when the browser has gone. */
  readonly ended: Promise<Error>;
  onEvent: (event: DevToolsEvent) => void = () => {};

  private readonly _calls = new Map<number, Call>();
  private _unfinished: Buffer[] = [];
  private _lastId = 0;
  private _error: Error | undefined;
  private _resolveEnded!: (error: Error) => void;

  constructor(
    readonly child: ChildProcess,
    private readonly _input: Writable,
  ) {
    this.ended = new Promise((resolve) => {
      this._resolveEnded = resolve;
    });
    _input.on('error', (error) => this._end(error));
  }

  send(method: string, parameters: object = {}, sessionId?: string): Promise<ProtocolObject> {
    if (this._error) return Promise.reject(this._error);
    return new Promise((resolve, reject) => {
      const id = ++this._lastId;
      this._calls.set(id, { method, resolve, reject });
      this._input.write(`${JSON.stringify({ id, method, params: parameters, sessionId })}\0`);
    });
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

  private _receive(message: Answer | DevToolsEvent): void {
    if (!('id' in message)) {
      this.onEvent(message);
      return;
    }
    const call = this._calls.get(message.id);
    this._calls.delete(message.id);
    if (message.error) call?.reject(new Error(`${call.method}: ${message.error.message}`));
    else call?.resolve(message.result ?? {});
  }

  private _end(error: Error): void {
    if (this._error) return;
    this._error = error;
    for (const { reject } of this._calls.values()) reject(error);
    this._calls.clear();
    this._resolveEnded(error);
  }
}
