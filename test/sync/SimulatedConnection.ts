import type { Random } from '../createRandom';
import type { SimulatedCloud } from './SimulatedCloud';
import { WebSocket } from './SimulatedSocket';

const FAILURES = [
  'request lost',
  'response lost',
  'response lost',
  'server error',
  'bad response',
  'no response',
] as const;

/**
 * The network between one client and the service. It can disconnect and lose, delay or duplicate messages.
 */
export class SimulatedConnection {
  /** The probability of a failure, from 0 to 1. */
  failureRate = 0;
  /** All messages vanish and nothing fails, as in a network that has lost its way to the internet. */
  isSilent = false;
  /**
   * For this long, a new socket keeps back the service's messages. They then arrive all at once, as they can after
   * the computer has slept.
   */
  backlogTime = 0;
  private _isDown = false;
  /** Each callback aborts one request in flight or one open socket. */
  private readonly _disconnectCallbacks = new Set<() => void>();
  /** The callbacks of the sockets that drop all messages without closing. */
  private readonly _deadSockets = new Set<() => void>();
  /** The messages that clients sent while the network was silent, which the system keeps trying to deliver. */
  private readonly _undelivered = new Map<object, (() => void)[]>();

  constructor(
    private readonly _cloud: SimulatedCloud,
    private readonly _random: Random,
  ) {}

  setDown(isDown: boolean): void {
    this._isDown = isDown;
    if (isDown) this.disconnect();
  }

  /** Makes the connection reliable. Dead sockets are reset, as they would be by a working network. */
  repair(): void {
    this.failureRate = 0;
    this._isDown = false;
    for (const disconnect of this._deadSockets) disconnect();
  }

  disconnect(): void {
    for (const disconnect of this._disconnectCallbacks) disconnect();
  }

  /** Delivers what was sent while the network was silent, unless the client has reset the socket. */
  deliverLate(): void {
    for (const deliver of [...this._undelivered.values()].flat()) deliver();
    this._undelivered.clear();
  }

  async fetch(url: string, init: RequestInit): Promise<Response> {
    if (this.isSilent) return this._fetchLate(url, init);
    const failure = this._random.chance(this.failureRate) ? this._random.pick(FAILURES) : 'none';
    await this._simulateLatency(init.signal, failure === 'no response' ? 1e9 : this._pickDelay());
    if (failure === 'request lost') throw new TypeError('fetch failed');
    if (failure === 'server error') return new Response('{}', { status: 503 });
    const { method = 'GET', headers = {}, body = null } = init;
    const response = await this._cloud.response(new Request(url, { method, headers, body }));
    const text = await response.text();
    await this._simulateLatency(init.signal, this._pickDelay());
    if (failure === 'response lost') throw new TypeError('fetch failed');
    const { status } = response;
    return new Response(
      failure === 'bad response' ? text.replace('"statusCode":0', '"statusCode":7') : text,
      {
        status,
      },
    );
  }

  /** An aborted request is delivered too, because that doesn't discard the bytes that the system still holds. */
  private async _fetchLate(url: string, { method, headers, body, signal }: RequestInit): Promise<Response> {
    const request = new Request(url, { method, headers, body } as RequestInit);
    const response = new Promise<Response>((resolve) => {
      this._undelivered.set(request, [() => resolve(this._cloud.response(request))]);
    });
    return Promise.race([response, this._simulateLatency(signal, 1e9) as Promise<never>]);
  }

  connect(client: WebSocket, url: URL): void {
    const server = new WebSocket();
    const backlogTime = this._random.chance(this.failureRate) ? this._random.below(8000) : this.backlogTime;
    const lastArrivals = new Map([
      [client, Date.now() + backlogTime],
      [server, 0],
    ]);
    const end = (code: number, reason: string): void => {
      this._disconnectCallbacks.delete(disconnect);
      this._deadSockets.delete(disconnect);
      for (const socket of [client, server]) {
        if (socket.readyState === WebSocket.CLOSED) continue;
        socket.readyState = WebSocket.CLOSED;
        socket.emit('close', code, Buffer.from(reason));
      }
    };
    const disconnect = () => end(1006, '');
    this._disconnectCallbacks.add(disconnect);
    const transmit = (from: WebSocket, text: string): void => {
      const to = from === client ? server : client;
      if (this.isSilent || this._random.chance(this.failureRate / 20)) this._deadSockets.add(disconnect);
      if (this.isSilent && from === client) {
        const deliver = () => void server.emit('message', text);
        this._undelivered.set(client, [...(this._undelivered.get(client) ?? []), deliver]);
      }
      if (this._deadSockets.has(disconnect)) return;
      const isRepeated = from === server && this._random.chance(this.failureRate);
      const arrival = Math.max(Date.now() + this._pickDelay(), lastArrivals.get(to) ?? 0);
      lastArrivals.set(to, arrival);
      setTimeout(() => {
        for (let i = isRepeated ? 2 : 1; i > 0; i--) {
          if (to.readyState === WebSocket.OPEN) to.emit('message', text);
        }
      }, arrival - Date.now());
    };
    const reset = () => {
      this._undelivered.delete(client);
      disconnect();
    };
    client.wire = { transmit, end, reset };
    server.wire = client.wire;
    setTimeout(() => {
      if (client.readyState === WebSocket.CLOSED || this.isSilent) return;
      if (this._isDown) {
        client.emit('error', new Error('No network'));
        disconnect();
        return;
      }
      for (const socket of [client, server]) socket.readyState = WebSocket.OPEN;
      this._cloud.connect(server, url);
      client.emit('open');
    }, this._pickDelay());
  }

  /**
   * Waits for `time` milliseconds. Rejects like `fetch` if the connection drops or the request is aborted.
   */
  private async _simulateLatency(signal: AbortSignal | null | undefined, time: number): Promise<void> {
    if (this._isDown && time === 0) throw new TypeError('fetch failed');
    signal?.throwIfAborted();
    if (time === 0) return;
    let stop = () => {};
    try {
      await new Promise<void>((resolve, reject) => {
        stop = () => reject(new TypeError('fetch failed'));
        this._disconnectCallbacks.add(stop);
        signal?.addEventListener('abort', stop);
        setTimeout(this._isDown ? stop : resolve, time);
      });
    } finally {
      this._disconnectCallbacks.delete(stop);
      signal?.removeEventListener('abort', stop);
    }
  }

  /** A reliable connection has no latency. */
  private _pickDelay(): number {
    if (this.failureRate === 0) return 0;
    return this._random.chance(this.failureRate) ? this._random.below(8000) : 5 + this._random.below(100);
  }
}
