import type { Event, PatternedRecurrence, User } from '@microsoft/microsoft-graph-types';
import { pick } from 'es-toolkit';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { z } from 'zod';
import type { HttpContext } from '../../http/createHttpApp';
import { ServiceError } from '../../http/ServiceError';
import { OpenIdIssuer } from '../../outside/OpenIdIssuer';
import type { Service } from '../../Service';
import { hash } from '../../storage/hash';
import { addDays, countDays, type StoredEvent, toInstant, toWallClock } from '../EventStore';
import { fromProviderTime } from '../google/GoogleCalendars';
import { createSeries, isZoneName, listStarts, type ZonedText } from '../iCalendar';
import { createMeeting, MicrosoftCalendars, type MicrosoftContent } from './MicrosoftCalendars';
import { toRecurrenceLines } from './toRecurrenceLines';

const PATH = '/outside/microsoft-graph/v1.0/me';

const CONTENT_FIELDS = [
  'attendees',
  'body',
  'categories',
  'importance',
  'isOnlineMeeting',
  'isReminderOn',
  'location',
  'onlineMeetingProvider',
  'reminderMinutesBeforeStart',
  'responseRequested',
  'sensitivity',
  'showAs',
  'subject',
] as const;

const ANSWERS = {
  accept: 'accepted',
  decline: 'declined',
  tentativelyAccept: 'tentativelyAccepted',
} as const;

const Calendar = z.object({ calendarId: z.string() });
const SomeEvent = z.object({ eventId: z.string() });
const instant = z
  .string()
  .transform((text) => Date.parse(text))
  .pipe(z.number());

function createError(status: ContentfulStatusCode, code: string, message: string): ServiceError {
  return new ServiceError(status, message, undefined, { error: { code, message } });
}

const notFound = () =>
  createError(404, 'ErrorItemNotFound', 'The specified object was not found in the store.');
const invalid = (message: string) => createError(400, 'ErrorInvalidRequest', message);

/** Simulates the calendars of Microsoft Graph. */
export function addMicrosoftCalendarRoutes(service: Service): void {
  const { routes, database, records } = service;
  const issuer = new OpenIdIssuer(service, 'microsoft-oidc');

  function getAccount(context: HttpContext, ...scopes: readonly string[]): string {
    const grant = issuer.findGrant(context.req.header('Authorization')?.replace(/^Bearer /, '') ?? '');
    if (!grant)
      throw createError(401, 'InvalidAuthenticationToken', 'Access token has expired or is not yet valid.');
    if (scopes.length > 0 && !grant.scope.split(' ').some((scope) => scopes.includes(scope))) {
      throw createError(403, 'ErrorAccessDenied', 'Access is denied. Check credentials and try again.');
    }
    return grant.account;
  }

  function open(context: HttpContext, { isWrite = false } = {}): MicrosoftCalendars {
    const scopes = ['Calendars.ReadWrite', ...(isWrite ? [] : ['Calendars.Read'])];
    return new MicrosoftCalendars(database, getAccount(context, ...scopes));
  }

  routes.open('GET', PATH, z.object({}), (_, context): User => {
    const account = getAccount(context);
    const [name = ''] = account.split('@');
    const displayName = name.charAt(0).toUpperCase() + name.slice(1);
    return { id: account, mail: account, displayName, userPrincipalName: account };
  });

  const Select = z.object({ $select: z.string().optional() });
  routes.open('GET', `${PATH}/calendars`, Select, ({ $select }, context) => {
    const calendars = open(context).list();
    if ($select === undefined) return { value: calendars };
    const fields = ['id', ...$select.split(',')] as (keyof (typeof calendars)[number])[];
    return { value: calendars.map((calendar) => pick(calendar, fields)) };
  });

  const View = Calendar.extend({
    startDateTime: instant,
    endDateTime: instant,
    $top: z.coerce.number().int().min(1).max(1000).optional(),
    top: z.coerce.number().int().min(1).max(1000).default(10),
    $skip: z.coerce.number().int().nonnegative().default(0),
  });
  routes.open('GET', `${PATH}/calendars/:calendarId/calendarView`, View, (view, context) => {
    const { calendarId, startDateTime, endDateTime, top, $top = top, $skip } = view;
    const calendars = open(context);
    if (!calendars.list().some(({ id }) => id === calendarId)) throw notFound();
    const found = calendars.events.list(calendarId, startDateTime, endDateTime);
    const end = $skip + $top;
    const next = new URL(service.origin + context.req.path);
    next.search = String(new URLSearchParams({ ...context.req.query(), $skip: String(end) }));
    return {
      value: found.slice($skip, end).map((event) => toGraphEvent(event, calendars.account)),
      ...(end < found.length && { '@odata.nextLink': next.href }),
    };
  });

  function create(context: HttpContext, calendarId: string | undefined, resource: Event) {
    const calendars = open(context, { isWrite: true });
    const calendar = calendars
      .list()
      .find(({ id, isDefaultCalendar }) =>
        calendarId === undefined ? isDefaultCalendar : id === calendarId,
      );
    if (!calendar) throw notFound();
    const { transactionId } = resource;
    const id = `AAMk${hash(transactionId ?? crypto.randomUUID())}`;
    const requestHash = hash(JSON.stringify(resource));
    const existing = calendars.events.find(id);
    if (existing && (existing.isDeleted || existing.resource.requestHash !== requestHash)) {
      throw createError(
        400,
        'ErrorDuplicateTransactionId',
        'The TransactionId has already been used to create a different event.',
      );
    }
    if (existing) return context.json(toGraphEvent(existing, calendars.account), 201);
    const { resource: content, ...event } = readEvent(resource, null);
    const created = {
      id,
      calendar: calendar.id,
      ...event,
      updated: records.clock.next(),
      resource: { ...content, ...(transactionId && { transactionId }), requestHash },
    };
    calendars.events.save(created);
    return context.json(toGraphEvent(created, calendars.account), 201);
  }

  for (const slash of ['', '/']) {
    routes.open('POST', `${PATH}/events${slash}`, z.looseObject({}), (input, context) =>
      create(context, undefined, input as Event),
    );
    routes.open('POST', `${PATH}/calendars/:calendarId/events${slash}`, Calendar.loose(), (input, context) =>
      create(context, input.calendarId, input as Event),
    );
  }

  function requireEvent(context: HttpContext, eventId: string, isWrite = false) {
    const { events, account } = open(context, { isWrite });
    const event = events.find(eventId);
    if (!event || event.isDeleted) throw notFound();
    const etag = context.req.header('If-Match');
    if (isWrite && etag && etag !== '*' && etag !== toEtag(event)) {
      throw createError(412, 'ErrorIrresolvableConflict', 'The change key does not match the current one.');
    }
    return { event, events, account };
  }

  routes.open('GET', `${PATH}/events/:eventId`, SomeEvent, ({ eventId }, context) => {
    const { event, account } = requireEvent(context, eventId);
    return toGraphEvent(event, account);
  });

  routes.open('PATCH', `${PATH}/events/:eventId`, SomeEvent.loose(), (input, context) => {
    const { event, events, account } = requireEvent(context, input.eventId, true);
    const updated = { ...event, ...readEvent(input as Event, event), updated: records.clock.next() };
    events.save(updated);
    return toGraphEvent(updated, account);
  });

  routes.open('DELETE', `${PATH}/events/:eventId`, SomeEvent, ({ eventId }, context) => {
    const { event, events } = requireEvent(context, eventId, true);
    events.delete(event, records.clock.next());
    return context.body(null, 204);
  });

  const Answer = SomeEvent.extend({ answer: z.enum(['accept', 'decline', 'tentativelyAccept']) });
  routes.open('POST', `${PATH}/events/:eventId/:answer`, Answer, ({ eventId, answer }, context) => {
    const { event, events } = requireEvent(context, eventId, true);
    if (!event.resource.organizer)
      throw invalid("You can't respond to this meeting because you're the organizer.");
    const updated = records.clock.next();
    const responseStatus = { response: ANSWERS[answer], time: new Date(updated).toISOString() };
    events.save({ ...event, updated, resource: { ...event.resource, responseStatus } });
    return context.body(null, 202);
  });
}

function toEtag({ updated }: StoredEvent<MicrosoftContent>): string {
  return `W/"${updated}"`;
}

/** Times are returned in UTC. All-day events begin at midnight in any time zone. */
function toGraphTime(time: ZonedText) {
  const isDay = time.dt.length === 10;
  const text = isDay ? `${time.dt}T00:00:00` : new Date(toInstant(time)).toISOString().slice(0, 19);
  return { dateTime: `${text}.0000000`, timeZone: 'UTC' };
}

function isMoved({ occurrence, start }: StoredEvent<MicrosoftContent>): boolean {
  return occurrence !== undefined && toInstant(occurrence.start) !== toInstant(start);
}

function toGraphEvent(
  event: StoredEvent<MicrosoftContent>,
  account: string,
): Event & Record<'@odata.etag', string> {
  const { organizer, recurrence, responseStatus, body, requestHash: _, ...content } = event.resource;
  const { occurrence } = event;
  const self = { emailAddress: { address: account, name: account } };
  return {
    '@odata.etag': toEtag(event),
    id: event.id,
    iCalUId: occurrence?.series ?? event.id,
    changeKey: String(event.updated),
    createdDateTime: new Date(event.updated).toISOString(),
    lastModifiedDateTime: new Date(event.updated).toISOString(),
    responseRequested: true,
    ...content,
    body: body ?? { contentType: 'text', content: '' },
    bodyPreview: (body?.content ?? '').replace(/<[^>]*>/g, '').slice(0, 255),
    start: toGraphTime(event.start),
    end: toGraphTime(event.end),
    originalStartTimeZone: event.start.zone,
    originalEndTimeZone: event.end.zone,
    isAllDay: event.start.dt.length === 10,
    isCancelled: false,
    isOrganizer: !organizer,
    organizer: organizer ?? self,
    responseStatus: responseStatus ?? { response: 'organizer', time: '0001-01-01T00:00:00Z' },
    ...(occurrence
      ? {
          type: isMoved(event) ? 'exception' : 'occurrence',
          originalStart: new Date(toInstant(occurrence.start)).toISOString(),
        }
      : { type: event.recurrence.length > 0 ? 'seriesMaster' : 'singleInstance' }),
    seriesMasterId: occurrence?.series ?? null,
    recurrence: occurrence ? null : (recurrence ?? null),
  };
}

function readTime(time: Event['start'], previous: ZonedText | undefined, isAllDay: boolean): ZonedText {
  if (time == null && previous && (previous.dt.length === 10) === isAllDay) return previous;
  const zone = time?.timeZone ?? 'UTC';
  if (!isZoneName(zone)) throw invalid(`The time zone "${zone}" is invalid.`);
  const result = fromProviderTime(time?.dateTime, zone);
  if (!result) throw invalid('The start and end need a valid dateTime.');
  if (!isAllDay) return result;
  if (!/^T00:00(:00)?$/.test(result.dt.slice(10)) && result.dt.length > 10) {
    throw invalid('The start and end of an all-day event must be at midnight.');
  }
  return { dt: result.dt.slice(0, 10), zone };
}

/** Reads the fields that clients can write. A missing field keeps its previous value. */
function readEvent(resource: Event, previous: StoredEvent<MicrosoftContent> | null) {
  const isAllDay = resource.isAllDay ?? previous?.start.dt.length === 10;
  let start = readTime(resource.start, previous?.start, isAllDay);
  let end = readTime(resource.end, previous?.end, isAllDay);
  if (start.dt.length !== end.dt.length || toInstant(end) < toInstant(start)) {
    throw invalid('The event ends before it starts.');
  }
  if (isAllDay && end.dt === start.dt) throw invalid('An all-day event must last at least a day.');
  const wanted = resource.recurrence === undefined ? previous?.resource.recurrence : resource.recurrence;
  let recurrence = previous?.occurrence ? null : (wanted ?? null);
  if (recurrence) {
    ({ start, end } = moveToFirstDay(start, end, recurrence));
    recurrence = { ...recurrence, range: { ...recurrence.range, recurrenceTimeZone: start.zone } };
  }
  const written = Object.fromEntries(
    CONTENT_FIELDS.filter((name) => resource[name] !== undefined).map((name) => [name, resource[name]]),
  ) as MicrosoftContent;
  const needsMeeting = written.isOnlineMeeting && !previous?.resource.onlineMeeting;
  const content = { ...previous?.resource, ...written, ...(needsMeeting && createMeeting()), recurrence };
  return { start, end, recurrence: recurrence ? readRecurrence(recurrence, start) : [], resource: content };
}

/** A series begins on the first day of its range, whatever the day of its start, and repeats in its own zone. */
function moveToFirstDay(start: ZonedText, end: ZonedText, { range }: PatternedRecurrence) {
  const zone = range?.recurrenceTimeZone ?? start.zone;
  if (!isZoneName(zone)) throw invalid(`The time zone "${zone}" is invalid.`);
  const toZone = (time: ZonedText) => (time.dt.length === 10 ? time : toWallClock(toInstant(time), zone));
  const [first, last] = [toZone(start), toZone(end)];
  const days = countDays(first.dt, range?.startDate ?? first.dt);
  const move = ({ dt }: ZonedText) => ({ dt: addDays(dt, days) + dt.slice(10), zone });
  return { start: move(first), end: move(last) };
}

function readRecurrence(recurrence: PatternedRecurrence, start: ZonedText): string[] {
  try {
    const lines = toRecurrenceLines(recurrence, start);
    if (listStarts(createSeries(start, lines), 0, Number.MAX_SAFE_INTEGER, 1).length > 0) return lines;
  } catch {}
  throw createError(400, 'ErrorPropertyValidationFailure', 'At least one property failed validation.');
}
