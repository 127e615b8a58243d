import { once } from 'node:events';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { moveFileUrls } from './files/moveFileUrls';
import type { Service } from './Service';
import { ServiceStartError } from './ServiceStartError';

const HOST = '127.0.0.1';
const ANY_PORT = 0;

const toOrigin = (port: number) => `http://${HOST}:${port}`;

/**
 * Starts the server and sets `service.origin`. Prefers the previous run's port, because other devices are set
 * up with it and records contain the URLs of uploaded files.
 */
export async function listen(
  server: Server,
  service: Service,
  requestedPort: number | undefined,
  onNotice: (text: string) => void,
): Promise<void> {
  const { database, records } = service;
  const saved = database.first<{ value: string }>("SELECT value FROM setting WHERE name = 'port'");
  const lastPort = Number(saved?.value ?? ANY_PORT);
  try {
    await once(server.listen(requestedPort ?? lastPort, HOST), 'listening');
  } catch (cause) {
    // Windows reports EACCES for ports that it has reserved.
    if (!['EADDRINUSE', 'EACCES'].includes((cause as NodeJS.ErrnoException).code ?? '')) throw cause;
    const problem = `Port ${requestedPort ?? lastPort} is taken by another program`;
    if (requestedPort !== undefined) throw new ServiceStartError(problem, { cause });
    await once(server.listen(ANY_PORT, HOST), 'listening');
    onNotice(`${problem}, so the local service has moved to another one.`);
  }

  const { port } = server.address() as AddressInfo;
  service.origin = toOrigin(port);
  if (port === lastPort) return;
  records.write(null, (changes) => {
    database.run("INSERT OR REPLACE INTO setting VALUES ('port', ?)", String(port));
    if (saved) moveFileUrls(database, changes, toOrigin(lastPort), service.origin);
  });
}
