import { randomUUID } from 'node:crypto';
import { html } from 'hono/html';
import { z } from 'zod';
import { requireSpace } from '../boards/access';
import { createBoard, NewBoard } from '../boards/createBoard';
import { fillBoard } from '../boards/fillBoard';
import { connectZoomAccount } from '../calendars/meetingRoutes';
import { sendPage } from '../content/sendPage';
import type { HttpContext } from '../http/createHttpApp';
import { ServiceError } from '../http/ServiceError';
import { MyDayObjectType } from '../kinds/enums';
import { id, keyOf } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import type { Caller } from '../storage/RecordStore';
import { PROVIDER_NAMES, PROVIDERS, type Provider } from './providers';
import { ThirdPartySignIns } from './ThirdPartySignIns';

interface Connection {
  readonly provider: Provider;
  readonly isSuggestionEnabled: boolean;
}

interface Import {
  readonly taskId: string;
  readonly provider: Provider;
}

const IMPORT_TIMING = { polling_interval: 1, total_timeout: 90 };
/** How long an import takes, in milliseconds. */
const IMPORT_DURATION = 2000;

const ProviderName = z.enum(PROVIDERS);

/** Connections to third-party task services, with sample content to suggest and to import. */
export function addIntegrationRoutes(service: Service): void {
  const { routes, database, records, tasks } = service;
  const connections = new DocumentStore<Connection>(database, 'taskProvider');
  const signIns = new ThirdPartySignIns(tasks);
  /** The running imports, by user ID. */
  const imports = new Map<string, Import>();

  const getId = (user: string, provider: Provider) => `${user}/${provider}`;
  const connect = (user: string, provider: Provider, isSuggestionEnabled: boolean) =>
    connections.save(keyOf('user', user), getId(user, provider), { provider, isSuggestionEnabled });
  const listConnections = (user: string) => connections.list(keyOf('user', user));

  routes.signedIn('POST', '/me/integrations/auth_init', z.object({}), (_, __, { user }) => ({
    task_id: signIns.start(user),
  }));

  // The provider sends the browser here after the user has signed in there.
  const Redirect = z.object({ provider: ProviderName, state: z.string(), error: z.string().optional() });
  routes.open('GET', '/auth/redirect/:provider', Redirect, ({ provider, state, error }, context) => {
    const user = signIns.finish(state, error === undefined);
    if (user !== null && error === undefined && !connections.find(getId(user, provider))) {
      connect(user, provider, false);
    }
    return sendClosingPage(context, user !== null, PROVIDER_NAMES[provider]);
  });

  const ZoomLink = z.object({ integration: z.literal('zoom'), state: z.string() });
  routes.open('GET', '/web/ul', z.unknown(), (input, context) => {
    const link = ZoomLink.safeParse(input);
    if (!link.success) return sendPage(context, 200, 'Velmo', html`<p>Open this link in the app.</p>`);
    const user = signIns.finish(link.data.state, true);
    if (user !== null) connectZoomAccount(database, user);
    return sendClosingPage(context, user !== null, 'Zoom');
  });

  routes.signedIn('GET', '/me/suggestion_providers', z.object({}), (_, __, { user }) =>
    Object.fromEntries(
      listConnections(user).map(({ provider, isSuggestionEnabled }) => [provider, { isSuggestionEnabled }]),
    ),
  );

  const Toggle = z.object({ provider: ProviderName, enabled: z.boolean() });
  routes.signedIn('POST', '/me/suggestion_providers/toggle', Toggle, ({ provider, enabled }, _, { user }) => {
    requireConnection(user, provider);
    connect(user, provider, enabled);
  });

  const ExternalObject = z.object({ provider: ProviderName, externalId: z.literal('sample') });
  routes.signedIn('GET', '/me/suggestion_providers/object', ExternalObject, ({ provider }, _, { user }) => {
    requireConnection(user, provider);
    return createSampleObject(provider);
  });

  routes.signedIn('GET', '/me/my_day/external_suggestions', z.unknown(), (_, __, { user }) =>
    listConnections(user)
      .filter(({ isSuggestionEnabled }) => isSuggestionEnabled)
      .map(({ provider }) => ({
        referencedObjectId: `${provider}-sample`,
        referencedObjectType: MyDayObjectType.EXTERNAL,
        objectInfo: createSampleObject(provider),
        cause: PROVIDER_NAMES[provider],
        shortcuts: [],
      })),
  );

  const NewImport = z.object({ provider: ProviderName.exclude(['jira']), spaceId: id });
  routes.signedIn('POST', '/me/integrations/import', NewImport, ({ provider, spaceId }, changes, caller) => {
    requireConnection(caller.user, provider);
    requireSpace(changes, spaceId, 'import_space');
    if (imports.has(caller.user)) throw new ServiceError(409, 'An import is already running');
    return { task_id: startImport(caller, provider, spaceId), ...IMPORT_TIMING };
  });

  routes.signedIn('GET', '/me/integrations/import', z.object({}), (_, __, { user }) => {
    const running = imports.get(user);
    return running ? { task_id: running.taskId, provider: running.provider } : {};
  });

  function requireConnection(user: string, provider: Provider): void {
    if (!connections.find(getId(user, provider)))
      throw new ServiceError(400, 'The provider is not connected');
  }

  function createSampleObject(provider: Provider) {
    return {
      provider,
      externalId: 'sample',
      objectUrl: `${service.origin}/outside/${provider}/sample`,
      name: `Sample task from ${PROVIDER_NAMES[provider]}`,
      note: 'The local service made this up. It isn’t connected to the real site.',
      startDate: null,
      dueDate: null,
      tags: [],
      board: { name: 'Sample board' },
      section: { name: 'To do' },
      cardAttachment: [],
      cardChecklist: [],
      checklistItem: [],
      owners: ['external__current_user'],
      ownerCount: 1,
    };
  }

  function startImport(caller: Caller, provider: Provider, spaceId: string): string {
    let status: 0 | 1 | undefined;
    const getResult = () => (status === undefined ? undefined : { status });
    const taskId = tasks.start(caller.user, IMPORT_TIMING.total_timeout, getResult);
    imports.set(caller.user, { taskId, provider });
    setTimeout(() => {
      imports.delete(caller.user);
      try {
        createSampleBoard(caller, provider, spaceId);
        status = 0;
      } catch {
        // The workspace or the permission can have gone since. The client shows that the import failed.
        status = 1;
      }
    }, IMPORT_DURATION).unref();
    return taskId;
  }

  function createSampleBoard(caller: Caller, provider: Provider, spaceId: string): void {
    records.write(caller, (changes) => {
      requireSpace(changes, spaceId, 'import_space');
      const name = `Sample import from ${PROVIDER_NAMES[provider]}`;
      const board = createBoard(
        service,
        changes,
        'board',
        NewBoard.parse({ id: randomUUID(), spaceId, name }),
      );
      fillBoard(changes, board, {
        sections: [
          { name: 'To do', cards: [{ name: 'Sample card 1' }, { name: 'Sample card 2' }] },
          { name: 'Done', cards: [{ name: 'Sample card 3', isChecked: true }] },
        ],
      });
    });
  }
}

function sendClosingPage(context: HttpContext, isKnown: boolean, site: string) {
  return isKnown
    ? sendPage(
        context,
        200,
        'You can close this window',
        html`<p>This is a sample from the local service. It isn’t connected to ${site}.</p>`,
      )
    : sendPage(context, 400, 'This link has expired', html`<p>Start again in Velmo.</p>`);
}
