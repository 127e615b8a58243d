import { syncBuiltinESMExports } from 'node:module';
import { vi } from 'vitest';
import { createHttpApp } from '../../src/service/http/createHttpApp';
import { Service } from '../../src/service/Service';
import { SERVICE_MODULES } from '../../src/service/serviceModules';
import { ServiceDatabase } from '../../src/service/storage/ServiceDatabase';
import { HttpFaults } from '../../src/service/testing/HttpFaults';
import { addTestRoutes } from '../../src/service/testing/testRoutes';
import type { SimulatedConnection } from './SimulatedConnection';
import { WebSocket } from './SimulatedSocket';

const { setImmediate } = globalThis;

/**
 * Runs the service in the test's process with fake timers, so that runs are deterministic and simulated
 * minutes take milliseconds. The test file must mock `ws` with `SimulatedSocket`.
 */
export class SimulatedCloud {
  static start(): SimulatedCloud {
    vi.useFakeTimers({
      toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'],
      now: Date.UTC(2026, 5, 1),
    });
    // Applies the fake timers to modules that import from "node:timers/promises".
    syncBuiltinESMExports();
    return new SimulatedCloud();
  }

  readonly service: Service;
  private readonly _app = createHttpApp();
  private readonly _database = ServiceDatabase.open(undefined);
  private readonly _connections = new Map<string, SimulatedConnection>();
  private _openRequests = 0;

  constructor() {
    this.service = new Service(this._database, this._app, {}, () => {});
    for (const addModule of SERVICE_MODULES) addModule(this.service);
    addTestRoutes(this.service, new HttpFaults());
    vi.stubGlobal('fetch', (url: string, request: RequestInit) =>
      this._getConnection(new URL(url)).fetch(url, request),
    );
    WebSocket.dial = (client, url) => this._getConnection(url).connect(client, url);
  }

  /** Returns the origin at which the service is reached through this connection. */
  addConnection(name: string, connection: SimulatedConnection): string {
    this._connections.set(name, connection);
    return `http://${name}`;
  }

  async response(request: Request): Promise<Response> {
    this._openRequests++;
    try {
      return await this._app.fetch(request, {
        incoming: { headers: { host: 'localhost' } },
        outgoing: { socket: {} },
      });
    } finally {
      this._openRequests--;
    }
  }

  connect(socket: WebSocket, url: URL): void {
    const request = { url: url.pathname } as Parameters<Service['sockets']['handleUpgrade']>[0];
    this.service.sockets.handleUpgrade(request, socket as never, Buffer.alloc(0));
  }

  /** Advances the fake clock one timer at a time, letting pending requests finish in between. */
  async advance(milliseconds: number): Promise<void> {
    let isOver = false;
    setTimeout(() => {
      isOver = true;
    }, milliseconds);
    for (;;) {
      do await new Promise((resolve) => setImmediate(resolve));
      while (this._openRequests > 0);
      if (isOver) return;
      vi.advanceTimersToNextTimer();
    }
  }

  close(): void {
    this.service.timers.destroy();
    this._database.close();
    vi.unstubAllGlobals();
    vi.useRealTimers();
    syncBuiltinESMExports();
  }

  private _getConnection({ hostname }: URL): SimulatedConnection {
    const connection = this._connections.get(hostname);
    if (!connection) throw new Error(`No connection to ${hostname}`);
    return connection;
  }
}
