import { DocumentStore } from '../../storage/DocumentStore';
import type { ServiceDatabase } from '../../storage/ServiceDatabase';
import { addDays, EventStore, type StoredEvent, toInstant, toWallClock } from '../EventStore';
import { getSystemZone, type ZonedText } from '../iCalendar';
import { getSampleRule, getSampleTimes, SAMPLE_EVENTS, type SampleEvent } from '../sampleEvents';

export type GoogleEvent = gapi.client.calendar.Event;
export type GoogleCalendar = gapi.client.calendar.CalendarListEntry & { readonly id: string };

/** The fields that clients can write, apart from the times, the recurrence and the conference. */
export type GoogleContent = Pick<
  GoogleEvent,
  | 'attendees'
  | 'colorId'
  | 'conferenceData'
  | 'description'
  | 'extendedProperties'
  | 'guestsCanModify'
  | 'location'
  | 'reminders'
  | 'status'
  | 'summary'
  | 'transparency'
  | 'visibility'
> & { readonly organizer?: string };

const HOLIDAYS = [
  ['01-01', 'New Year’s Day'],
  ['05-01', 'Labour Day'],
  ['07-21', 'National Day'],
  ['08-15', 'Assumption'],
  ['11-01', 'All Saints’ Day'],
  ['11-11', 'Armistice Day'],
  ['12-25', 'Christmas Day'],
] as const;

/** The calendars of one account at the simulated Google. */
export class GoogleCalendars {
  readonly events: EventStore<GoogleContent>;
  private readonly _calendars: DocumentStore<GoogleCalendar>;

  constructor(
    private readonly _database: ServiceDatabase,
    readonly account: string,
  ) {
    this.events = new EventStore(_database, 'google', account);
    this._calendars = new DocumentStore(_database, 'googleCalendar');
  }

  /** A new account gets sample calendars at its first use. */
  list(): GoogleCalendar[] {
    const calendars = this._calendars.list(this.account);
    if (calendars.length > 0) return calendars;
    this._database.transact(() => this._fill(new Date()));
    return this._calendars.list(this.account);
  }

  find(calendarId: string): GoogleCalendar | undefined {
    const calendars = this.list();
    return calendars.find(({ id, primary }) => id === calendarId || (primary && calendarId === 'primary'));
  }

  private _fill(now: Date): void {
    const timeZone = getSystemZone();
    const add = (calendar: GoogleCalendar) =>
      this._calendars.save(this.account, `${this.account} ${calendar.id}`, {
        kind: 'calendar#calendarListEntry',
        timeZone,
        selected: true,
        foregroundColor: '#000000',
        ...calendar,
      });
    const conferenceProperties = { allowedConferenceSolutionTypes: ['hangoutsMeet'] };
    const ids = {
      main: this.account,
      other: 'exhibitions@group.calendar.google.example',
      holidays: 'en.be#holiday@group.v.calendar.google.example',
    };
    add({
      id: ids.main,
      summary: this.account,
      primary: true,
      accessRole: 'owner',
      backgroundColor: '#16a765',
      defaultReminders: [{ method: 'popup', minutes: 10 }],
      conferenceProperties,
    });
    add({
      id: ids.other,
      summary: 'Exhibitions',
      accessRole: 'owner',
      backgroundColor: '#9a9cff',
      defaultReminders: [],
      conferenceProperties,
    });
    add({
      id: ids.holidays,
      summary: 'Public holidays',
      accessRole: 'reader',
      backgroundColor: '#b99aff',
      defaultReminders: [],
    });
    for (const [date, summary] of HOLIDAYS) {
      const year = now.getFullYear() - 1;
      this.events.save({
        id: `holiday${date.replace('-', '')}`,
        calendar: ids.holidays,
        start: { dt: `${year}-${date}`, zone: timeZone },
        end: { dt: addDays(`${year}-${date}`, 1), zone: timeZone },
        recurrence: ['RRULE:FREQ=YEARLY'],
        updated: now.getTime(),
        resource: { summary, transparency: 'transparent' },
      });
    }
    for (const sample of SAMPLE_EVENTS.google) {
      this._addSample(sample, ids[sample.calendar], now);
    }
  }

  private _addSample(sample: SampleEvent, calendar: string, now: Date): void {
    const { key, weekly, guests = [], isInvitation = false, summary, description, location } = sample;
    const times = getSampleTimes(sample, now, sample.day);
    const event: StoredEvent<GoogleContent> = {
      id: `sample${key}`,
      calendar,
      ...times,
      recurrence: weekly ? [`RRULE:${getSampleRule(times.start)}`] : [],
      updated: now.getTime(),
      resource: {
        summary,
        ...(description && { description }),
        ...(location && { location }),
        ...(isInvitation && guests[0] && { organizer: guests[0].email }),
        ...(guests.length > 0 && {
          attendees: [
            { email: this.account, responseStatus: isInvitation ? 'needsAction' : 'accepted' },
            ...guests.map(({ name, email }) => ({ displayName: name, email, responseStatus: 'accepted' })),
          ],
        }),
        ...(sample.hasMeeting && { conferenceData: createMeeting() }),
        reminders: { useDefault: true },
      },
    };
    this.events.save(event);
    if (!weekly) return;
    const regularStart = toInstant(getSampleTimes(sample, now, weekly.movedDay).start);
    const occurrence = this.events
      .list(calendar, regularStart, regularStart + 1)
      .find((other) => other.occurrence?.series === event.id);
    if (!occurrence) throw new Error(`"${key}" doesn't take place on day ${weekly.movedDay}`);
    this.events.save({
      ...occurrence,
      ...getSampleTimes({ ...sample, time: weekly.movedTime }, now, weekly.movedDay),
    });
  }
}

/** Creates a Google Meet conference. Its address leads nowhere. */
export function createMeeting(): gapi.client.calendar.ConferenceData {
  const conferenceId = Array.from({ length: 3 }, () => Math.random().toString(36).slice(2, 5)).join('-');
  const label = `meet.google.example/${conferenceId}`;
  return {
    conferenceId,
    conferenceSolution: { key: { type: 'hangoutsMeet' }, name: 'Google Meet' },
    entryPoints: [{ entryPointType: 'video', uri: `https://${label}`, label }],
  };
}

export function toGoogleTime({ dt, zone }: ZonedText): gapi.client.calendar.EventDateTime {
  if (dt.length === 10) return { date: dt };
  const offset = toInstant({ dt, zone: 'UTC' }) - toInstant({ dt, zone });
  const minutes = Math.abs(offset) / 60_000;
  const pad = (value: number) => String(value).padStart(2, '0');
  const suffix = `${offset < 0 ? '-' : '+'}${pad(Math.floor(minutes / 60))}:${pad(minutes % 60)}`;
  return { dateTime: dt + (offset === 0 ? 'Z' : suffix), timeZone: zone };
}

/** A time without an offset is a wall-clock time in the given time zone. Returns null if the time is invalid. */
export function fromProviderTime(text: string | undefined, zone: string): ZonedText | null {
  if (!text || Number.isNaN(Date.parse(text))) return null;
  if (text.length === 10) return { dt: text, zone };
  const hasOffset = /(Z|[+-]\d\d:?\d\d)$/.test(text);
  return hasOffset ? toWallClock(Date.parse(text), zone) : { dt: text.slice(0, 19), zone };
}
