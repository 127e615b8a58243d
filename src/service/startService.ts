import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createAdaptorServer } from '@hono/node-server';
import { createHttpApp } from './http/createHttpApp';
import { handleUpgrade } from './http/handleUpgrade';
import type { Mail } from './mail/Mailbox';
import { Service } from './Service';
import type { ServiceSettings } from './ServiceSettings';
import { ServiceStartError } from './ServiceStartError';
import { SERVICE_MODULES } from './serviceModules';
import { ServiceDatabase } from './storage/ServiceDatabase';
import { HttpFaults } from './testing/HttpFaults';
import { addTestRoutes } from './testing/testRoutes';

export interface ServiceOptions {
  /** Where all data is stored, including uploaded files. If it is omitted, data is kept only in memory. */
  readonly dataFolder?: string | undefined;
  /** Defaults to the port of the previous run, or to any free port on the first run. */
  readonly port?: number | undefined;
  /** Enables the routes under /__test. */
  readonly hasTestControls?: boolean;
  readonly settings?: Partial<ServiceSettings>;
  readonly onMail?: (mail: Mail) => void;
}

export interface RunningService {
  readonly origin: string;
  close(): Promise<void>;
}

/** Starts the local stand-in for the cloud service. It listens only on the loopback interface. */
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
  server.on('upgrade', (request, stream, head) => handleUpgrade(service.sockets, request, stream, head));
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
      service.push.destroy();
      const closed = new Promise((resolve) => server.close(resolve));
      server.closeAllConnections();
      await closed;
      database.close();
    },
  };
}

/** Reuses the previous run's port by default, because records contain the URLs of uploaded files. */
async function listen(
  server: Server,
  database: ServiceDatabase,
  requestedPort: number | undefined,
): Promise<number> {
  const last = database.first<{ value: string }>("SELECT value FROM setting WHERE name = 'port'");
  const port = requestedPort ?? Number(last?.value ?? 0);
  await new Promise<void>((resolve, reject) => {
    server.once('error', (cause: NodeJS.ErrnoException) => {
      const isTaken = cause.code === 'EADDRINUSE';
      reject(isTaken ? new ServiceStartError(`Port ${port} is taken by another program`, { cause }) : cause);
    });
    server.listen(port, '127.0.0.1', resolve);
  });
  const { port: actualPort } = server.address() as AddressInfo;
  database.run("INSERT OR REPLACE INTO setting VALUES ('port', ?)", String(actualPort));
  return actualPort;
}
