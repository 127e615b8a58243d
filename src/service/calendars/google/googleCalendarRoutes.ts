import { z } from 'zod';
import type { HttpContext } from '../../http/createHttpApp';
import { checkGoogleGrant, createGoogleError } from '../../outside/googleErrors';
import { OpenIdIssuer } from '../../outside/OpenIdIssuer';
import type { Service } from '../../Service';
import type { StoredEvent } from '../EventStore';
import { createSeries, isZoneName, listStarts, type ZonedText } from '../iCalendar';
import {
  createMeeting,
  fromProviderTime,
  type GoogleCalendar,
  GoogleCalendars,
  type GoogleContent,
  type GoogleEvent,
  toGoogleTime,
} from './GoogleCalendars';

const PATH = '/outside/google/calendar/v3';
const EVENTS = `${PATH}/calendars/:calendarId/events`;
const SCOPES = [
  'https://www.googleapis.com/auth/calendar',
  'https://www.googleapis.com/auth/calendar.events',
];

const CONTENT_FIELDS = [
  'attendees',
  'colorId',
  'description',
  'extendedProperties',
  'guestsCanModify',
  'location',
  'reminders',
  'status',
  'summary',
  'transparency',
  'visibility',
] as const;

const EVENT_ID = /^[a-v0-9]{5,1024}$/;

const Calendar = z.object({ calendarId: z.string() });
const SomeEvent = Calendar.extend({ eventId: z.string() });
const Options = {
  sendUpdates: z.enum(['all', 'externalOnly', 'none']).optional(),
  conferenceDataVersion: z.enum(['0', '1']).optional(),
};
const instant = z
  .string()
  .transform((text) => Date.parse(text))
  .pipe(z.number());

/** Simulates Google's Calendar API. */
export function addGoogleCalendarRoutes(service: Service): void {
  const { routes, database, records } = service;
  const issuer = new OpenIdIssuer(service, 'google-oidc');

  function open(context: HttpContext): GoogleCalendars {
    return new GoogleCalendars(database, checkGoogleGrant(issuer, context, ...SCOPES).account);
  }

  function openCalendar(context: HttpContext, calendarId: string, { isWrite = false } = {}) {
    const calendars = open(context);
    const calendar = calendars.find(calendarId);
    if (!calendar) throw notFound();
    if (isWrite && calendar.accessRole !== 'owner' && calendar.accessRole !== 'writer') {
      throw createGoogleError(403, 'requiredAccessLevel', 'You need to have writer access to this calendar.');
    }
    return { calendar, events: calendars.events, account: calendars.account };
  }

  routes.open('GET', '/outside/google/oauth2/v3/userinfo', z.object({}), (_, context) => {
    const { account } = checkGoogleGrant(issuer, context);
    return { sub: account, email: account, name: getName(account) };
  });

  routes.open('GET', `${PATH}/colors`, z.object({}), (_, context): gapi.client.calendar.Colors => {
    open(context);
    return {
      kind: 'calendar#colors',
      calendar: { '1': { background: '#ac725e', foreground: '#1d1d1d' } },
      event: { '1': { background: '#a4bdfc', foreground: '#1d1d1d' } },
    };
  });

  const ListQuery = z.object({ syncToken: z.string().optional(), pageToken: z.string().optional() });
  routes.open(
    'GET',
    `${PATH}/users/me/calendarList`,
    ListQuery,
    ({ syncToken }, context): gapi.client.calendar.CalendarList => {
      const calendars = open(context);
      // The list never changes, so an incremental response is empty.
      const nextSyncToken = `calendars-${calendars.account}`;
      if (syncToken !== undefined && syncToken !== nextSyncToken) {
        throw createGoogleError(
          410,
          'fullSyncRequired',
          'Sync token is no longer valid, a full sync is required.',
        );
      }
      return { kind: 'calendar#calendarList', items: syncToken ? [] : calendars.list(), nextSyncToken };
    },
  );

  const Range = Calendar.extend({
    timeMin: instant.default(0),
    timeMax: instant.optional(),
    singleEvents: z.literal('true'),
    orderBy: z.literal('startTime').optional(),
    maxResults: z.coerce.number().int().min(1).max(2500).default(250),
    pageToken: z.coerce.number().int().nonnegative().default(0),
  });
  routes.open('GET', EVENTS, Range, (range, context): gapi.client.calendar.Events => {
    const { calendar, events, account } = openCalendar(context, range.calendarId);
    const {
      timeMin,
      timeMax = records.clock.now() + 366 * 24 * 60 * 60 * 1000,
      pageToken,
      maxResults,
    } = range;
    if (timeMin >= timeMax) throw invalid('The specified time range is empty.');
    const found = events.list(calendar.id, timeMin, timeMax);
    const end = pageToken + maxResults;
    return {
      kind: 'calendar#events',
      summary: calendar.summary ?? '',
      items: found.slice(pageToken, end).map((event) => toGoogleEvent(event, account)),
      ...(end < found.length && { nextPageToken: String(end) }),
    };
  });

  routes.open('POST', EVENTS, Calendar.extend(Options).loose(), (input, context) => {
    const { calendar, events, account } = openCalendar(context, input.calendarId, { isWrite: true });
    const resource = input as GoogleEvent;
    const id = resource.id ?? crypto.randomUUID().replaceAll('-', '');
    if (!EVENT_ID.test(id)) throw invalid('Invalid resource id value.');
    if (events.find(id)) {
      throw createGoogleError(409, 'duplicate', 'The requested identifier already exists.');
    }
    const event = {
      id,
      calendar: calendar.id,
      ...readEvent(resource, calendar, null, input.conferenceDataVersion),
    };
    const created = { ...event, updated: records.clock.next() };
    events.save(created);
    return toGoogleEvent(created, account);
  });

  function requireEvent(
    context: HttpContext,
    { calendarId, eventId }: z.output<typeof SomeEvent>,
    isWrite = false,
  ) {
    const opened = openCalendar(context, calendarId, { isWrite });
    const event = opened.events.find(eventId);
    if (event?.calendar !== opened.calendar.id) throw notFound();
    const etag = context.req.header('If-Match');
    if (isWrite && etag && etag !== '*' && etag !== toEtag(event)) {
      throw createGoogleError(412, 'conditionNotMet', 'Precondition Failed');
    }
    return { ...opened, event };
  }

  routes.open('GET', `${EVENTS}/:eventId`, SomeEvent, (input, context) => {
    const { event, account } = requireEvent(context, input);
    return toGoogleEvent(event, account);
  });

  for (const method of ['PUT', 'PATCH'] as const) {
    routes.open(method, `${EVENTS}/:eventId`, SomeEvent.extend(Options).loose(), (input, context) => {
      const { event, events, calendar, account } = requireEvent(context, input, true);
      const previous = toGoogleEvent(event, account);
      const resource: GoogleEvent = method === 'PATCH' ? { ...previous, ...input } : (input as GoogleEvent);
      const changed = readEvent(resource, calendar, event, input.conferenceDataVersion);
      const isDeleted = changed.resource.status === 'cancelled';
      const updated = { ...event, ...changed, isDeleted, updated: records.clock.next() };
      events.save(event.occurrence ? { ...updated, recurrence: [] } : updated);
      return toGoogleEvent(updated, account);
    });
  }

  routes.open('DELETE', `${EVENTS}/:eventId`, SomeEvent.extend(Options), (input, context) => {
    const { event, events } = requireEvent(context, input, true);
    if (event.isDeleted) throw createGoogleError(410, 'deleted', 'Resource has been deleted');
    events.delete(event, records.clock.next());
    return context.body(null, 204);
  });

  const Move = SomeEvent.extend({ destination: z.string() });
  routes.open('POST', `${EVENTS}/:eventId/move`, Move, (input, context) => {
    const { event, events, account } = requireEvent(context, input, true);
    const { calendar } = openCalendar(context, input.destination, { isWrite: true });
    if (event.occurrence) {
      throw createGoogleError(400, 'cannotChangeOrganizerOfInstance', 'Cannot move an instance of a series.');
    }
    const moved = { ...event, calendar: calendar.id, updated: records.clock.next() };
    events.save(moved);
    return toGoogleEvent(moved, account);
  });
}

function notFound() {
  return createGoogleError(404, 'notFound', 'Not Found');
}

function invalid(message: string) {
  return createGoogleError(400, 'invalid', message);
}

function getName(account: string): string {
  const [name = ''] = account.split('@');
  return name.charAt(0).toUpperCase() + name.slice(1);
}

function toEtag({ updated }: StoredEvent<GoogleContent>): string {
  return `"${updated}"`;
}

function toGoogleEvent(event: StoredEvent<GoogleContent>, account: string): GoogleEvent {
  const { organizer = account, attendees, ...content } = event.resource;
  const person = { email: organizer, ...(organizer === account && { self: true }) };
  return {
    kind: 'calendar#event',
    etag: toEtag(event),
    id: event.id,
    iCalUID: `${event.occurrence?.series ?? event.id}@google.com`,
    eventType: 'default',
    created: new Date(event.updated).toISOString(),
    updated: new Date(event.updated).toISOString(),
    creator: person,
    organizer: person,
    ...content,
    status: event.isDeleted ? 'cancelled' : (content.status ?? 'confirmed'),
    start: toGoogleTime(event.start),
    end: toGoogleTime(event.end),
    ...(attendees && {
      attendees: attendees.map(({ self: _, organizer: __, ...attendee }) => ({
        ...attendee,
        ...(attendee.email === account && { self: true }),
        ...(attendee.email === organizer && { organizer: true }),
      })),
    }),
    ...(event.recurrence.length > 0 && { recurrence: [...event.recurrence] }),
    ...(event.occurrence && {
      recurringEventId: event.occurrence.series,
      originalStartTime: toGoogleTime(event.occurrence.start),
    }),
  };
}

function readTime(time: gapi.client.calendar.EventDateTime | undefined, calendar: GoogleCalendar): ZonedText {
  const zone = time?.timeZone ?? calendar.timeZone ?? 'UTC';
  if (!isZoneName(zone)) throw invalid('Invalid time zone definition.');
  const text = time?.date ?? time?.dateTime;
  const result = fromProviderTime(text, zone);
  if (!result || (result.dt.length === 10) !== (time?.date !== undefined))
    throw invalid('Missing or invalid time.');
  return result;
}

/** Reads the fields that clients can write. `version` says whether the client knows conferences. */
function readEvent(
  resource: GoogleEvent,
  calendar: GoogleCalendar,
  previous: StoredEvent<GoogleContent> | null,
  version: string | undefined,
) {
  const start = readTime(resource.start, calendar);
  const end = readTime(resource.end, calendar);
  if (end.dt.length !== start.dt.length)
    throw invalid('Start and end times must either both be date or dateTime.');
  if (Date.parse(end.dt) < Date.parse(start.dt) && end.zone === start.zone) {
    throw createGoogleError(400, 'timeRangeEmpty', 'The specified time range is empty.');
  }
  const recurrence = resource.recurrence ?? [];
  checkRecurrence(start, recurrence);
  const content = Object.fromEntries(
    CONTENT_FIELDS.filter((name) => resource[name] != null).map((name) => [name, resource[name]]),
  ) as GoogleContent;
  const requested = resource.conferenceData;
  const created = requested?.createRequest ? createMeeting() : requested;
  const conferenceData = version === '1' ? created : previous?.resource.conferenceData;
  const organizer = previous?.resource.organizer;
  return {
    start,
    end,
    recurrence,
    resource: { ...content, ...(conferenceData && { conferenceData }), ...(organizer && { organizer }) },
  };
}

function checkRecurrence(start: ZonedText, recurrence: readonly string[]): void {
  if (recurrence.length === 0) return;
  try {
    // Google also refuses a series without any occurrence.
    if (listStarts(createSeries(start, recurrence), 0, Number.MAX_SAFE_INTEGER, 1).length > 0) return;
  } catch {}
  throw invalid('Invalid recurrence rule.');
}
