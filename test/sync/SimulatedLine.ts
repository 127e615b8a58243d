/*
 * Passes one client's requests and socket messages to an in-memory service, with random failures
 * whose frequency is `trouble`. A request travels to the service and back in two separate waits,
 * and a socket is a pair of ends joined by closures. Waiting requests and unclosed sockets both
 * keep a callback in `_cuts`, so a single call of `cut` ends them all.
 */
import type { Random } from '../createRandom';
import type { SimulatedCloud } from './SimulatedCloud';
import { WebSocket } from './SimulatedSocket';

/**
 * An entry that is listed twice has twice the weight in an even draw.
 */
const TROUBLES = [
  'request lost',
  'answer lost',
  'answer lost',
  'server error',
  'bad answer',
  'silence',
] as const;

/** The way between one client and the service: cuts, loses, delays and repeats what passes. */
export class SimulatedLine {
  /** How often something goes wrong, from 0 to 1. */
  trouble = 0;
  private _isDown = false;
  /** Ends what is under way. */
  private readonly _cuts = new Set<() => void>();

  constructor(
    private readonly _cloud: SimulatedCloud,
    private readonly _random: Random,
  ) {}

  setDown(isDown: boolean): void {
    this._isDown = isDown;
    if (isDown) this.cut();
  }

  cut(): void {
    for (const cut of this._cuts) cut();
  }

  async fetch(url: string, init: RequestInit): Promise<Response> {
    const trouble = this._random.chance(this.trouble) ? this._random.pick(TROUBLES) : 'none';
    // For 'silence' the wait is 1e9 ms, more than 11 days, so in practice the request hangs until
    // it is aborted or cut. The number must stay below 2^31, because Node fires longer timers
    // almost at once.
    await this._travel(init.signal, trouble === 'silence' ? 1e9 : this._pickDelay());
    if (trouble === 'request lost') throw new TypeError('fetch failed');
    if (trouble === 'server error') return new Response('{}', { status: 503 });
    const { method = 'GET', headers = {}, body = null } = init;
    // From here on the service has handled the request, so a lost or bad answer leaves its effects
    // in place. The two failures above return before the service sees anything.
    const answer = await this._cloud.answer(new Request(url, { method, headers, body }));
    const text = await answer.text();
    await this._travel(init.signal, this._pickDelay());
    if (trouble === 'answer lost') throw new TypeError('fetch failed');
    const { status } = answer;
    return new Response(trouble === 'bad answer' ? text.replace('"statusCode":0', '"statusCode":7') : text, {
      status,
    });
  }

  connect(client: WebSocket, url: URL): void {
    const server = new WebSocket();
    const lastArrivals = new Map([client, server].map((end) => [end, 0]));
    const end = (code: number, reason: string): void => {
      this._cuts.delete(cut);
      for (const socket of [client, server]) {
        if (socket.readyState === WebSocket.CLOSED) continue;
        // The state changes before the event, so a listener that closes the socket again doesn't
        // cause a second `close`.
        socket.readyState = WebSocket.CLOSED;
        socket.emit('close', code, Buffer.from(reason));
      }
    };
    const cut = () => end(1006, '');
    this._cuts.add(cut);
    // Nothing passes any more, and nobody notices.
    let isDead = false;
    const carry = (from: WebSocket, text: string): void => {
      const to = from === client ? server : client;
      // Once true, this stays true for both directions, while the sockets remain open until
      // something ends them. With a `trouble` of 0.2, each message has a chance of 0.01 to cause
      // it.
      isDead ||= this._random.chance(this.trouble / 20);
      if (isDead) return;
      const isRepeated = from === server && this._random.chance(this.trouble);
      // A message is never scheduled before an earlier one to the same end. If one is due at 1090
      // and the next is sent at 1010 with a delay of 5, the second is due at 1090 too, not at
      // 1015.
      const arrival = Math.max(Date.now() + this._pickDelay(), lastArrivals.get(to) ?? 0);
      lastArrivals.set(to, arrival);
      setTimeout(() => {
        for (let i = isRepeated ? 2 : 1; i > 0; i--) {
          // Checked for each copy, because a listener may close the socket on the first one.
          if (to.readyState === WebSocket.OPEN) to.emit('message', text);
        }
      }, arrival - Date.now());
    };
    client.wire = { carry, end };
    server.wire = client.wire;
    // Even with a delay of 0 this runs after `connect` has returned, so the caller can still add
    // its listeners.
    setTimeout(() => {
      if (client.readyState === WebSocket.CLOSED) return;
      if (this._isDown) {
        client.emit('error', new Error('No network'));
        cut();
        return;
      }
      for (const socket of [client, server]) socket.readyState = WebSocket.OPEN;
      this._cloud.connect(server, url);
      client.emit('open');
    }, this._pickDelay());
  }

  /** Fails like a request whose connection breaks, or that is given up, on the way. */
  private async _travel(signal: AbortSignal | null | undefined, time: number): Promise<void> {
    if (this._isDown && time === 0) throw new TypeError('fetch failed');
    // An `abort` listener isn't called for a signal that was aborted earlier, so that case is
    // handled here.
    signal?.throwIfAborted();
    if (time === 0) return;
    let stop = () => {};
    try {
      await new Promise<void>((resolve, reject) => {
        stop = () => reject(new TypeError('fetch failed'));
        this._cuts.add(stop);
        signal?.addEventListener('abort', stop);
        setTimeout(this._isDown ? stop : resolve, time);
      });
    } finally {
      this._cuts.delete(stop);
      signal?.removeEventListener('abort', stop);
    }
  }

  /** Without trouble nothing takes time. */
  private _pickDelay(): number {
    if (this.trouble === 0) return 0;
    return this._random.chance(this.trouble) ? this._random.below(8000) : 5 + this._random.below(100);
  }
}
