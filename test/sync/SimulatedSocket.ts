/*
 * Imitates sockets in memory. A socket created with a URL passes itself to the static `dial`,
 * which must be set beforehand and has to provide the `wire`; otherwise the socket stays in
 * `CONNECTING`.
 */
import { EventEmitter } from 'node:events';

type Dial = (client: WebSocket, url: URL) => void;

/** Connects the two ends of a socket. `SimulatedConnection` implements it. */
interface Wire {
  transmit(from: WebSocket, text: string): void;
  end(code: number, reason: string): void;
  reset(): void;
}

/** An in-memory replacement for the `WebSocket` class of the `ws` package. */
export class WebSocket extends EventEmitter {
  static readonly CONNECTING = 0;
  static readonly OPEN = 1;
  static readonly CLOSED = 3;
  static dial: Dial = () => {};

  readyState: number = WebSocket.CONNECTING;
  wire: Wire | undefined;

  constructor(url?: string) {
    super();
    if (url !== undefined) WebSocket.dial(this, new URL(url));
  }

  send(data: unknown): void {
    // Data sent before the socket opens or after it closes is dropped without an error.
    if (this.readyState === WebSocket.OPEN) this.wire?.transmit(this, String(data));
  }

  close(code = 1005, reason = ''): void {
    this.wire?.end(code, reason);
  }

  terminate(): void {
    this.wire?.reset();
  }
}

export class WebSocketServer {
  handleUpgrade(_request: unknown, stream: unknown, _head: unknown, take: (socket: unknown) => void): void {
    // The stream already is the socket, so there is no handshake.
    take(stream);
  }

  close(): void {}
}
