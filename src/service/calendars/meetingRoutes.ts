import { randomInt, randomUUID } from 'node:crypto';
import { z } from 'zod';
import { ErrorCode } from '../http/ErrorCode';
import { ServiceError } from '../http/ServiceError';
import { keyOf } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

const PATH = '/me/meeting_providers';

const openAccounts = (database: ServiceDatabase) =>
  new DocumentStore<{ id: string }>(database, 'zoomAccounts');

export function connectZoomAccount(database: ServiceDatabase, user: string): void {
  openAccounts(database).save(keyOf('user', user), user, { id: randomUUID() });
}

/** Routes that stand in for Zoom, where any code connects an account and nobody can join the meetings. */
export function addMeetingRoutes(service: Service): void {
  const { routes, database } = service;
  const accounts = openAccounts(database);

  routes.signedIn('GET', PATH, z.object({}), (_, __, { user }) => {
    const account = accounts.find(user);
    return account ? [{ id: account.data.id, provider: 'zoom', name: 'Zoom' }] : [];
  });

  const Connection = z.object({ code: z.string().min(1), redirectUri: z.string() });
  routes.signedIn('POST', `${PATH}/zoom/connect`, Connection, (_, __, { user }) =>
    connectZoomAccount(database, user),
  );

  routes.signedIn('POST', `${PATH}/zoom/disconnect`, z.object({}), (_, __, { user }) =>
    accounts.delete(user),
  );

  const Meeting = z.object({ topic: z.string() });
  routes.signedIn('POST', `${PATH}/zoom/create_meeting`, Meeting, (_, __, { user }) => {
    if (!accounts.find(user)) {
      throw new ServiceError(400, 'No Zoom account is connected', ErrorCode.ZOOM_NOT_CONNECTED);
    }
    const id = randomInt(10 ** 9, 10 ** 10);
    const join_url = `${service.origin}/outside/zoom/j/${id}`;
    return { id, join_url, password: String(randomInt(10 ** 5, 10 ** 6)) };
  });
}
