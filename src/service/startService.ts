import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createAdaptorServer } from '@hono/node-server';
import { createHttpApp } from './http/createHttpApp';
import type { Mail } from './mail/Mailbox';
import { Service } from './Service';
import type { ServiceSettings } from './ServiceSettings';
import { ServiceStartError } from './ServiceStartError';
import { SERVICE_MODULES } from './serviceModules';
import { ServiceDatabase } from './storage/ServiceDatabase';
import { HttpFaults } from './testing/HttpFaults';
import { addTestRoutes } from './testing/testRoutes';

export interface ServiceOptions {
  /** Keeps everything, uploaded files included; without it the service forgets all when it closes. */
  readonly dataFolder?: string | undefined;
  /** Without it the one of the last start, else any free one. */
  readonly port?: number | undefined;
  /** Opens the addresses under /__test. */
  readonly hasTestControls?: boolean;
  readonly settings?: Partial<ServiceSettings>;
  readonly onMail?: (mail: Mail) => void;
}

export interface RunningService {
  readonly origin: string;
  close(): Promise<void>;
}

/** The cloud on this machine: listens on the loopback address only. */
export async function startService(options: ServiceOptions = {}): Promise<RunningService> {
  const { dataFolder, hasTestControls = false, settings = {}, onMail = () => {} } = options;
  const database = ServiceDatabase.open(dataFolder);
  const app = createHttpApp();
  const httpFaults = new HttpFaults();
  if (hasTestControls) app.use(httpFaults.middleware);
  const service = new Service(database, app, settings, onMail);
  for (const addModule of SERVICE_MODULES) addModule(service);
  if (hasTestControls) addTestRoutes(service, httpFaults);

  const server = createAdaptorServer({ fetch: app.fetch }) as Server;
  server.on('upgrade', (request, stream, head) => service.sockets.handleUpgrade(request, stream, head));
  try {
    service.origin = `http://127.0.0.1:${await listen(server, database, options.port)}`;
  } catch (error) {
    database.close();
    throw error;
  }
  return {
    origin: service.origin,
    async close() {
      service.timers.destroy();
      service.sockets.destroy();
      const closed = new Promise((resolve) => server.close(resolve));
      server.closeAllConnections();
      await closed;
      database.close();
    },
  };
}

/** Records hold the addresses of uploaded files, so the port stays the same from start to start. */
async function listen(
  server: Server,
  database: ServiceDatabase,
  wanted: number | undefined,
): Promise<number> {
  const last = database.first<{ value: string }>("SELECT value FROM setting WHERE name = 'port'");
  const port = wanted ?? Number(last?.value ?? 0);
  await new Promise<void>((resolve, reject) => {
    server.once('error', (cause: NodeJS.ErrnoException) => {
      const isTaken = cause.code === 'EADDRINUSE';
      reject(isTaken ? new ServiceStartError(`Port ${port} is taken by another program`, { cause }) : cause);
    });
    server.listen(port, '127.0.0.1', resolve);
  });
  const { port: taken } = server.address() as AddressInfo;
  database.run("INSERT OR REPLACE INTO setting VALUES ('port', ?)", String(taken));
  return taken;
}
