import { createHash } from 'node:crypto';
import { z } from 'zod';
import { logError } from '../../../base/logError';
import type { HttpContext } from '../../http/createHttpApp';
import { notFound, ServiceError } from '../../http/ServiceError';
import type { Service } from '../../Service';
import { BridgeEvent } from './BridgeEvent';
import type { CalendarFile, CalendarServer, ServerCalendar } from './CalendarServer';
import { EventFile } from './EventFile';
import { openCalendarServer } from './openCalendarServer';

const PATH = '/icloud/:username/calendars';

/** How often a change is repeated if another program keeps changing the same event. */
const MAX_ATTEMPTS = 4;

const Calendar = z.object({ username: z.string(), calendarId: z.string() });
const day = z.iso.date();
const EventAddress = Calendar.extend({ event_url: z.string(), event_id: z.string() });

/** Clients put this ID into URLs without encoding it. */
function toCalendarId({ url }: ServerCalendar): string {
  return createHash('sha256').update(url).digest('hex').slice(0, 32);
}

/** Days are those of the user, whose time zone is this computer's. */
function toLocalMidnight(text: string): number {
  return new Date(`${text}T00:00:00`).getTime();
}

/** Gives clients access to CalDAV calendars in the form of JSON. */
export function addAppleCalendarRoutes(service: Service): void {
  const { routes, calendarAccounts, records } = service;
  /** The calendars of each account, by the account's ID. Asking the server before every request would be slow. */
  const knownCalendars = new Map<string, readonly ServerCalendar[]>();

  function open(username: string, context: HttpContext) {
    const { user } = routes.callerOf(context);
    const account = calendarAccounts
      .list(user)
      .find(({ provider, address }) => provider === 'apple' && address === username.toLowerCase());
    if (!account) throw notFound('calendar account');
    const server = openCalendarServer(service, account);
    async function listCalendars(): Promise<readonly ServerCalendar[]> {
      const calendars = await server.listCalendars();
      knownCalendars.set(account?.id ?? '', calendars);
      return calendars;
    }
    async function findCalendar(id: string): Promise<ServerCalendar | undefined> {
      const find = (calendars: readonly ServerCalendar[] = []) =>
        calendars.find((calendar) => toCalendarId(calendar) === id);
      return find(knownCalendars.get(account?.id ?? '')) ?? find(await listCalendars());
    }
    return { server, addresses: account.caldav?.addresses ?? [], listCalendars, findCalendar };
  }

  async function openCalendar({ username, calendarId }: z.output<typeof Calendar>, context: HttpContext) {
    const { server, addresses, findCalendar } = open(username, context);
    const calendar = await findCalendar(calendarId);
    if (!calendar) throw notFound('calendar');

    async function findFile(url: string): Promise<CalendarFile | null> {
      // The password is sent to this URL, so it must be that of a file in the calendar.
      const name = URL.canParse(url) && new URL(url).href === url && url.slice(calendar?.url.length);
      if (!name || !url.startsWith(calendar?.url ?? '') || /[/?#]/.test(name)) {
        throw new ServiceError(400, 'The event is not in this calendar');
      }
      return server.findFile(url);
    }

    /** Repeats the change on the current version of the file if another program has changed it meanwhile. */
    async function change(url: string, edit: (file: EventFile) => boolean | 'delete'): Promise<void> {
      for (let attempt = 0; attempt < MAX_ATTEMPTS; attempt++) {
        const current = await findFile(url);
        const file = current && EventFile.parse(current.text, addresses);
        const result = file && edit(file);
        if (!current || !result) throw notFound('event');
        const isDone =
          result === 'delete' ? server.deleteFile(current) : server.replaceFile(current, String(file));
        if (await isDone) return;
      }
      throw new ServiceError(409, 'Another program keeps changing this event');
    }
    return { server, calendar, addresses, findFile, change };
  }

  const now = () => new Date(records.clock.now());

  routes.open('GET', PATH, z.object({ username: z.string() }), async ({ username }, context) => {
    const calendars = await open(username, context).listCalendars();
    return calendars.map((calendar) => ({
      id: toCalendarId(calendar),
      name: calendar.name,
      color: calendar.color,
      order: calendar.order,
    }));
  });

  const Range = Calendar.extend({ start: day, end: day });
  routes.open('GET', `${PATH}/:calendarId/events`, Range, async (range, context) => {
    const { server, calendar, addresses } = await openCalendar(range, context);
    const start = toLocalMidnight(range.start);
    const end = toLocalMidnight(range.end);
    const files = await listFiles(server, calendar.url, start, end);
    return files.flatMap(({ url, text }) => {
      try {
        const events = EventFile.parse(text, addresses).list(start, end);
        return events.map((event) => ({ ...event, canonical_url: url }));
      } catch (error) {
        // One malformed event must not hide the others. The message could quote the event.
        logError(`An event can't be read (${(error as Error).name})`, 'calendar', 'info');
        return [];
      }
    });
  });

  routes.open('GET', `${PATH}/:calendarId/event`, EventAddress, async (input, context) => {
    const { addresses, findFile } = await openCalendar(input, context);
    const file = await findFile(input.event_url);
    const event = file && EventFile.parse(file.text, addresses).find(input.event_id);
    if (!event) throw notFound('event');
    return [{ ...event, canonical_url: input.event_url }];
  });

  const Write = BridgeEvent.extend({
    ...Calendar.shape,
    event_url: z.string().optional(),
    event_id: z.string().optional(),
  });
  routes.open('POST', `${PATH}/:calendarId/event`, Write, async (input, context) => {
    const { username, calendarId, event_url, event_id, ...event } = input;
    const { server, calendar, addresses, change } = await openCalendar(input, context);
    if (event_url !== undefined) {
      await change(event_url, (file) => file.update({ ...event, id: event_id ?? event.id }, now()));
      return;
    }
    const file = EventFile.create(event, addresses, now());
    // If the file exists, this is the same request again, because the response was lost.
    await server.createFile(`${calendar.url}${encodeURIComponent(event.id)}.ics`, String(file));
  });

  routes.open('DELETE', `${PATH}/:calendarId/event`, EventAddress, async (input, context) => {
    const { findFile, change } = await openCalendar(input, context);
    // A repeated request finds nothing to delete.
    if (!(await findFile(input.event_url))) return;
    await change(input.event_url, (file) => file.delete(input.event_id) || 'delete');
  });

  const Answer = Calendar.extend({
    event_url: z.string(),
    status: z.enum(['ACCEPTED', 'DECLINED', 'TENTATIVE']),
  });
  routes.open('POST', `${PATH}/:calendarId/event/invite_status`, Answer, async (input, context) => {
    const { change } = await openCalendar(input, context);
    await change(input.event_url, (file) => {
      if (!file.answer(input.status)) throw new ServiceError(400, 'You are not invited to this event');
      return true;
    });
  });
}

/** Asks for a day more on each side, because the server doesn't know the user's time zone. */
function listFiles(server: CalendarServer, url: string, start: number, end: number): Promise<CalendarFile[]> {
  const day = 24 * 60 * 60 * 1000;
  return server.listFiles(url, start - day, end + day);
}
