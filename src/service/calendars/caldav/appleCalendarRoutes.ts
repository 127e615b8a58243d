import { createHash } from 'node:crypto';
import { z } from 'zod';
import { logError } from '../../../base/logError';
import type { HttpContext } from '../../http/createHttpApp';
import { notFound, ServiceError } from '../../http/ServiceError';
import type { Service } from '../../Service';
import { AppleCalendar } from './AppleCalendar';
import { BridgeEvent } from './BridgeEvent';
import type { ServerCalendar } from './CalendarServer';
import { describeWithoutMessage } from './describeWithoutMessage';
import { openCalendarServer } from './openCalendarServer';

const PATH = '/icloud/:username/calendars';

const Account = z.object({ username: z.string() });
const Calendar = Account.extend({ calendarId: z.string() });
const EventAddress = Calendar.extend({ event_url: z.string(), event_id: z.string() });

/** Clients put this ID into URLs without encoding it. */
function toCalendarId({ url }: ServerCalendar): string {
  return createHash('sha256').update(url).digest('hex').slice(0, 32);
}

/** Gives clients access to CalDAV calendars in the form of JSON. */
export function addAppleCalendarRoutes(service: Service): void {
  const { routes, calendarAccounts, records } = service;
  /** The calendars of each account, by the account's ID. Asking the server before every request would be slow. */
  const knownCalendars = new Map<string, readonly ServerCalendar[]>();
  const now = () => new Date(records.clock.now());

  /** Unexpected errors are logged without their messages and URLs, which can contain an event or an Apple ID. */
  function addRoute<Input extends z.ZodType>(
    method: 'GET' | 'POST' | 'DELETE',
    path: string,
    input: Input,
    handle: (input: z.output<Input>, context: HttpContext) => Promise<unknown>,
  ): void {
    routes.open(method, PATH + path, input, async (values, context) => {
      try {
        return await handle(values, context);
      } catch (error) {
        if (error instanceof ServiceError) throw error;
        logError(describeWithoutMessage(error), `${method} ${PATH}${path}`);
        throw new ServiceError(502, "The calendar can't be read or changed");
      }
    });
  }

  function getAccount(username: string, context: HttpContext) {
    const { user } = routes.callerOf(context);
    const account = calendarAccounts
      .list(user)
      .find(({ provider, address }) => provider === 'apple' && address === username.toLowerCase());
    if (!account) throw notFound('calendar account');
    return account;
  }

  async function openCalendar({ username, calendarId }: z.output<typeof Calendar>, context: HttpContext) {
    const account = getAccount(username, context);
    const server = openCalendarServer(service, account);
    const find = (calendars: readonly ServerCalendar[] = []) =>
      calendars.find((calendar) => toCalendarId(calendar) === calendarId);
    const calendar = find(knownCalendars.get(account.id)) ?? find(await server.listCalendars());
    if (!calendar) throw notFound('calendar');
    return new AppleCalendar(server, calendar.url, account.caldav?.addresses ?? [], now);
  }

  addRoute('GET', '', Account, async ({ username }, context) => {
    const account = getAccount(username, context);
    const calendars = await openCalendarServer(service, account).listCalendars();
    knownCalendars.set(account.id, calendars);
    return calendars.map((calendar) => {
      const { name, color, order } = calendar;
      return { id: toCalendarId(calendar), name, color, order };
    });
  });

  const Range = Calendar.extend({ start: z.iso.date(), end: z.iso.date() });
  addRoute('GET', '/:calendarId/events', Range, async (input, context) =>
    (await openCalendar(input, context)).list(input.start, input.end),
  );

  addRoute('GET', '/:calendarId/event', EventAddress, async (input, context) => [
    await (await openCalendar(input, context)).get(input.event_url, input.event_id),
  ]);

  // With a URL, the request changes an event. Otherwise it creates one.
  const Write = BridgeEvent.extend({
    ...Calendar.shape,
    event_url: z.string().optional(),
    event_id: z.string().optional(),
  });
  addRoute('POST', '/:calendarId/event', Write, async (input, context) => {
    const { event_url, event_id = input.id, ...event } = input;
    const calendar = await openCalendar(input, context);
    if (event_url === undefined) await calendar.create(event);
    else await calendar.update(event_url, { ...event, id: event_id });
  });

  addRoute('DELETE', '/:calendarId/event', EventAddress, async (input, context) =>
    (await openCalendar(input, context)).delete(input.event_url, input.event_id),
  );

  const Answer = Calendar.extend({
    event_url: z.string(),
    status: z.enum(['ACCEPTED', 'DECLINED', 'TENTATIVE']),
  });
  addRoute('POST', '/:calendarId/event/invite_status', Answer, async (input, context) =>
    (await openCalendar(input, context)).answer(input.event_url, input.status),
  );
}
