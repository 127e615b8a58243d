import { connect as connectTcp, isIP, type Socket } from 'node:net';
import type { Duplex } from 'node:stream';
import { type ConnectionOptions, connect as connectTls } from 'node:tls';

/**
 * In milliseconds. The system probes an idle connection after this long, which reveals one that has died silently
 * and keeps routers from forgetting it.
 */
const KEEP_ALIVE_DELAY = 30_000;

export interface ConnectionTarget extends ConnectionOptions {
  host: string;
  port: number;
  timeout: number;
}

export type OnConnectionOpen = (error: Error | null, stream?: Duplex) => void;

/**
 * A connection whose unsent data can be discarded. After an ordinary close, the system still delivers that data
 * when the network is back. A TLS socket can't be reset, so this keeps the TCP socket below it.
 */
export class ResettableConnection {
  private _tcp: Socket | undefined;

  /** Calls `onOpen` once, with an error or with the stream to use. */
  open(target: ConnectionTarget, isSecure: boolean, onOpen: OnConnectionOpen): void {
    const { host, port, timeout } = target;
    const tcp = connectTcp({ host, port, timeout });
    this._tcp = tcp;
    let isSettled = false;
    const settle: OnConnectionOpen = (error, stream) => {
      if (!isSettled) onOpen(error, stream);
      isSettled = true;
    };
    tcp.on('error', settle);
    tcp.once('timeout', () => tcp.destroy(new Error('The connection has timed out')));
    tcp.once('connect', () => {
      tcp.setTimeout(0).setKeepAlive(true, KEEP_ALIVE_DELAY).removeAllListeners('timeout');
      const servername = isIP(host) ? '' : host;
      const stream = isSecure ? connectTls({ ...target, path: undefined, socket: tcp, servername }) : tcp;
      // The caller ends a handshake that takes too long only if the stream itself has a timeout.
      stream.setTimeout(timeout);
      settle(null, stream);
    });
  }

  reset(): void {
    if (this._tcp?.connecting) this._tcp.destroy();
    else this._tcp?.resetAndDestroy();
  }
}
