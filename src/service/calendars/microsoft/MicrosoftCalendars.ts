import type {
  Calendar,
  Event,
  OnlineMeetingInfo,
  PatternedRecurrence,
} from '@microsoft/microsoft-graph-types';
import { DocumentStore } from '../../storage/DocumentStore';
import type { ServiceDatabase } from '../../storage/ServiceDatabase';
import { EventStore, type StoredEvent, toInstant } from '../EventStore';
import { getSampleTimes, SAMPLE_EVENTS, type SampleEvent } from '../sampleEvents';
import { toRecurrenceLines } from './toRecurrenceLines';

export type MicrosoftCalendar = Calendar & { readonly id: string };

/** The fields that clients can write, apart from the times, and those that the server adds. */
export type MicrosoftContent = Pick<
  Event,
  | 'attendees'
  | 'body'
  | 'categories'
  | 'importance'
  | 'isOnlineMeeting'
  | 'isReminderOn'
  | 'location'
  | 'onlineMeeting'
  | 'onlineMeetingProvider'
  | 'organizer'
  | 'recurrence'
  | 'reminderMinutesBeforeStart'
  | 'responseRequested'
  | 'responseStatus'
  | 'sensitivity'
  | 'showAs'
  | 'subject'
  | 'transactionId'
> & {
  /** Tells a repeated create request from a different one with the same `transactionId`. */
  readonly requestHash?: string;
};

const WEEKDAYS = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'] as const;

/** The calendars of one account at the simulated Microsoft Graph. */
export class MicrosoftCalendars {
  readonly events: EventStore<MicrosoftContent>;
  private readonly _calendars: DocumentStore<MicrosoftCalendar>;

  constructor(
    private readonly _database: ServiceDatabase,
    readonly account: string,
  ) {
    this.events = new EventStore(_database, 'microsoft', account);
    this._calendars = new DocumentStore(_database, 'microsoftCalendar');
  }

  /** A new account gets sample calendars at its first use. */
  list(): MicrosoftCalendar[] {
    const calendars = this._calendars.list(this.account);
    if (calendars.length > 0) return calendars;
    this._database.transact(() => this._fill(new Date()));
    return this._calendars.list(this.account);
  }

  private _fill(now: Date): void {
    const [name = ''] = this.account.split('@');
    const owner = { name: name.charAt(0).toUpperCase() + name.slice(1), address: this.account };
    const ids = { main: 'AQMkADAwMain', other: 'AQMkADAwFees' };
    const add = (calendar: MicrosoftCalendar) =>
      this._calendars.save(this.account, `${this.account} ${calendar.id}`, {
        owner,
        canEdit: true,
        canShare: true,
        color: 'auto',
        allowedOnlineMeetingProviders: ['teamsForBusiness'],
        defaultOnlineMeetingProvider: 'teamsForBusiness',
        ...calendar,
      });
    add({ id: ids.main, name: 'Calendar', hexColor: '', isDefaultCalendar: true });
    add({ id: ids.other, name: 'Fees', hexColor: '#c239b3', color: 'lightPink', isDefaultCalendar: false });
    for (const sample of SAMPLE_EVENTS.microsoft) this._addSample(sample, ids[sample.calendar], now);
  }

  private _addSample(sample: SampleEvent, calendar: string, now: Date): void {
    const { weekly, guests = [], isInvitation, summary, description = '', location = '' } = sample;
    const times = getSampleTimes(sample, now, sample.day);
    const startDate = times.start.dt.slice(0, 10);
    const recurrence: PatternedRecurrence | null = weekly
      ? {
          pattern: {
            type: 'weekly',
            interval: 1,
            daysOfWeek: [WEEKDAYS[new Date(startDate).getUTCDay()] ?? 'sunday'],
            firstDayOfWeek: 'monday',
          },
          range: { type: 'noEnd', startDate, recurrenceTimeZone: times.start.zone },
        }
      : null;
    const people = guests.map(({ name, email }) => ({ emailAddress: { name, address: email } }));
    const event: StoredEvent<MicrosoftContent> = {
      id: `AAMkADAw-${sample.key}`,
      calendar,
      ...times,
      recurrence: recurrence ? toRecurrenceLines(recurrence, times.start) : [],
      updated: now.getTime(),
      resource: {
        subject: summary,
        body: { contentType: 'text', content: description },
        location: { displayName: location },
        attendees: people.map((person) => ({
          ...person,
          type: 'required',
          status: { response: 'accepted' },
        })),
        recurrence,
        reminderMinutesBeforeStart: 15,
        ...(isInvitation &&
          people[0] && { organizer: people[0], responseStatus: { response: 'notResponded' } }),
        ...(sample.hasMeeting && createMeeting()),
      },
    };
    this.events.save(event);
    if (!weekly) return;
    const regularStart = toInstant(getSampleTimes(sample, now, weekly.movedDay).start);
    const occurrence = this.events
      .list(calendar, regularStart, regularStart + 1)
      .find((other) => other.occurrence?.series === event.id);
    if (!occurrence) throw new Error(`"${sample.key}" doesn't take place on day ${weekly.movedDay}`);
    this.events.save({
      ...occurrence,
      ...getSampleTimes({ ...sample, time: weekly.movedTime }, now, weekly.movedDay),
    });
  }
}

/** Creates a Teams meeting. Its address leads nowhere. */
export function createMeeting(): Pick<
  MicrosoftContent,
  'isOnlineMeeting' | 'onlineMeeting' | 'onlineMeetingProvider'
> {
  const onlineMeeting: OnlineMeetingInfo = {
    joinUrl: `https://teams.microsoft.example/l/meetup-join/${crypto.randomUUID()}`,
  };
  return { isOnlineMeeting: true, onlineMeetingProvider: 'teamsForBusiness', onlineMeeting };
}
