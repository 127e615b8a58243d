import { once } from 'node:events';
import { type AddressInfo, connect, createServer, type Socket } from 'node:net';

/** In milliseconds. */
const PARSER_LOADING_TIME = 100;

/**
 * A TCP proxy in front of the service that a test can disconnect. It carries both HTTP and WebSocket traffic.
 */
export class TcpProxy {
  static async start(serviceOrigin: string): Promise<TcpProxy> {
    const proxy = new TcpProxy(Number(new URL(serviceOrigin).port));
    await once(proxy._server.listen(0, '127.0.0.1'), 'listening');
    return proxy;
  }

  /**
   * In the "dropResponses" state, requests reach the service but the connection closes when it responds. In the
   * "silent" state, requests vanish and the connections of the time stay useless.
   */
  private _state: 'up' | 'down' | 'dropResponses' | 'silent' = 'up';
  private readonly _sockets = new Set<Socket>();
  private readonly _server = createServer((client) => this._forward(client));

  constructor(private readonly _servicePort: number) {}

  get origin(): string {
    return `http://127.0.0.1:${(this._server.address() as AddressInfo).port}`;
  }

  setState(state: TcpProxy['_state']): void {
    this._state = state;
    if (state === 'down') for (const socket of this._sockets) socket.destroy();
    else if (state === 'silent') for (const socket of this._sockets) socket.unpipe().pause();
  }

  close(): void {
    this.setState('down');
    this._server.close();
  }

  private _forward(client: Socket): void {
    if (this._state === 'down') {
      // The first `fetch` of a Node process never ends if its connection closes while Node still loads its parser.
      setTimeout(() => client.destroy(), PARSER_LOADING_TIME);
      client.on('error', () => {});
      return;
    }
    if (this._state === 'silent') {
      this._sockets.add(client.on('error', () => {}).resume());
      return;
    }
    const service = connect(this._servicePort, '127.0.0.1');
    const disconnect = () => {
      for (const socket of [client, service]) this._sockets.delete(socket.destroy());
    };
    for (const socket of [client, service]) {
      this._sockets.add(socket.setNoDelay().on('error', disconnect).on('close', disconnect));
    }
    client.pipe(service);
    service.on('data', (data) => (this._state === 'dropResponses' ? disconnect() : client.write(data)));
  }
}
