import type { Server } from 'node:http';
import { createAdaptorServer } from '@hono/node-server';
import { createHttpApp } from './http/createHttpApp';
import { handleUpgrade } from './http/handleUpgrade';
import { listen } from './listen';
import type { Mail } from './mail/Mailbox';
import { Service } from './Service';
import type { ServiceSettings } from './ServiceSettings';
import { SERVICE_MODULES } from './serviceModules';
import { ServiceDatabase } from './storage/ServiceDatabase';
import { HttpFaults } from './testing/HttpFaults';
import { addTestRoutes } from './testing/testRoutes';

export interface ServiceOptions {
  /** Where all data is stored, including uploaded files. If it is omitted, data is kept only in memory. */
  readonly dataFolder?: string | undefined;
  /** Defaults to the port of the previous run, or to any free port if that one is taken. */
  readonly port?: number | undefined;
  /** Enables the routes under /__test. */
  readonly hasTestControls?: boolean;
  readonly settings?: Partial<ServiceSettings>;
  readonly onMail?: (mail: Mail) => void;
  /** Receives messages for the user, such as that a damaged file was replaced. */
  readonly onNotice?: (text: string) => void;
}

export interface RunningService {
  readonly origin: string;
  close(): Promise<void>;
}

/** Starts the local stand-in for the cloud service. It listens only on the loopback interface. */
export async function startService(options: ServiceOptions = {}): Promise<RunningService> {
  const {
    dataFolder,
    hasTestControls = false,
    settings = {},
    onMail = () => {},
    onNotice = () => {},
  } = options;
  const database = ServiceDatabase.open(dataFolder, onNotice);
  const app = createHttpApp();
  const httpFaults = new HttpFaults();
  if (hasTestControls) app.use(httpFaults.middleware);
  const service = new Service(database, app, settings, onMail);
  for (const addModule of SERVICE_MODULES) addModule(service);
  if (hasTestControls) addTestRoutes(service, httpFaults);

  service.files.emptyDatabase();
  const server = createAdaptorServer({ fetch: app.fetch }) as Server;
  server.on('upgrade', (request, stream, head) => handleUpgrade(service.sockets, request, stream, head));
  try {
    await listen(server, service, options.port, onNotice);
  } catch (error) {
    server.close();
    service.timers.destroy();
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
      service.files.close();
      database.close();
    },
  };
}
