/*
 * Connects a fresh test device to a calendar provider and gives a test the means to create, read
 * and compare events. For Google and Microsoft, `stubSignIn` puts functions on the global bridge
 * that obtain their authorization codes through `authorize`, without a browser; Apple is connected
 * with an account name and a password instead. `CalendarScene.connect` then finds the primary
 * calendar, and the scene keeps the device's token, the provider record and that calendar's id for
 * every later call. Titles matter: the reading methods see only events whose summary begins with
 * "Test".
 */
import { createHash, randomUUID } from 'node:crypto';
import { vi } from 'vitest';
import { AuthGoogleScope } from '../../src/model/enums/AuthGoogleScope';
import { fetchSyncHttpCalendarProvidersConnectApple } from '../../src/pages/data/calendar/accounts/calendarProviderRequests';
import { addProvider } from '../../src/pages/data/calendar/accounts/connectProvider';
import { EventOperations } from '../../src/pages/data/calendar/events/EventOperations';
import { readCalendars } from '../../src/pages/data/calendar/myCalendar/readCalendars';
import type { CalendarEventRecord } from '../../src/pages/data/calendar/records/CalendarEventRecord';
import type {
  CalendarProvider,
  CalendarProviderRecord,
} from '../../src/pages/data/calendar/records/CalendarProviderRecord';
import type { EventFormPayload } from '../../src/pages/data/calendar/records/EventFormPayload';
import { TestDevice } from '../../src/service/testing/TestDevice';

const SCOPES = {
  google: `email ${AuthGoogleScope.CALENDAR}`,
  microsoft: 'Calendars.ReadWrite offline_access User.Read',
};

/** Signs in at a simulated provider, as the main process does in the user's browser. */
export async function authorize(
  origin: string,
  type: 'google' | 'microsoft',
  redirectUri: string,
  scope = SCOPES[type],
) {
  // Two joined UUIDs give 72 characters. PKCE requires 43 to 128, so a single UUID with its 36
  // would be too short.
  const codeVerifier = randomUUID() + randomUUID();
  const query = new URLSearchParams({
    redirect_uri: redirectUri,
    state: 'state',
    scope,
    ...(type === 'microsoft' && {
      code_challenge: createHash('sha256').update(codeVerifier).digest('base64url'),
      code_challenge_method: 'S256',
    }),
  });
  // The code arrives in the `Location` header of the redirect itself, so the redirect must not be
  // followed.
  const { headers } = await fetch(`${origin}/outside/${type}-oidc/authorize?${query}`, {
    redirect: 'manual',
  });
  // An answer without a `Location` header makes `new URL('')` throw, whereas a redirect without a
  // code yields an empty code.
  const code = new URL(headers.get('Location') ?? '').searchParams.get('code') ?? '';
  return { code, codeVerifier };
}

/** Replaces the part of the bridge that opens the browser. The user allows Google what `googleScope` names. */
export function stubSignIn(origin: string, googleScope?: string): void {
  vi.stubGlobal('VelmoDesktopBridge', {
    platform: 'linux',
    thirdPartyAuth: {
      // Google's function hands over the bare code, while Microsoft's also returns the verifier
      // that belongs to the hashed challenge. An undefined `googleScope` selects the default in
      // `SCOPES`.
      getGoogleCalendarAuthCode: async () =>
        (await authorize(origin, 'google', 'http://127.0.0.1:8765/?velmo_google_oauth=1', googleScope)).code,
      getMicrosoftCalendarAuthCode: () => authorize(origin, 'microsoft', 'http://localhost:8765'),
    },
  });
}

type Summary = [start: string, summary: string];

/** One connected account and its main calendar. */
export class CalendarScene {
  static async connect(origin: string, provider: CalendarProvider): Promise<CalendarScene> {
    const device = await TestDevice.signIn(origin);
    const record =
      provider === 'apple'
        ? await fetchSyncHttpCalendarProvidersConnectApple(device.token, {
            id: randomUUID(),
            name: 'anna@icloud.example',
            username: 'anna@icloud.example',
            password: 'sample',
          })
        : await addProvider(device.token, provider);
    if (!record) throw new Error('The sign-in was given up');
    const { calendars } = await readCalendars(record, device.token);
    return new CalendarScene(device.token, record, calendars.find(({ isPrimary }) => isPrimary)?.id ?? '');
  }

  readonly operations: EventOperations;

  constructor(
    readonly token: string,
    readonly record: CalendarProviderRecord,
    readonly calendarId: string,
  ) {
    this.operations = new EventOperations(record, token);
  }

  /** Returns the events of the main calendar, without the provider's samples. */
  async list(first: string, last: string): Promise<CalendarEventRecord[]> {
    // The calendars are read again on each call, and `readEvents` comes from that fresh result.
    const { readEvents } = await readCalendars(this.record, this.token);
    const events = await readEvents(this.calendarId, [first, last], new AbortController().signal);
    // Start times are compared as instants, so strings with different UTC offsets still sort
    // correctly.
    return events
      .filter(({ summary }) => summary.startsWith('Test'))
      .toSorted((a, b) => Date.parse(a.startDateTime) - Date.parse(b.startDateTime));
  }

  /** Returns the local starts and the titles, as in `['11-06 09:00', 'Test']`. */
  async summarize(first: string, last: string): Promise<Summary[]> {
    return (await this.list(first, last)).map(({ start, summary }) => {
      const pad = (value = 0) => String(value).padStart(2, '0');
      // Months count from 0, so month 10 and date 6 become "11-06". A missing start gives "01-00
      // 00:00" instead of an error.
      const day = `${pad((start?.month ?? 0) + 1)}-${pad(start?.date)}`;
      return [`${day} ${pad(start?.hour)}:${pad(start?.minute)}`, summary];
    });
  }

  createPayload(start: string, fields: Partial<EventFormPayload> = {}): EventFormPayload {
    // A date and time without an offset, such as "2030-01-01T09:00", is read in the local time
    // zone.
    const startDateTime = new Date(start).getTime();
    // The spread comes last, so `fields` can replace any default. The default end is one hour
    // after the `start` argument, even if `fields` holds another `startDateTime`.
    return {
      summary: 'Test',
      description: '',
      location: '',
      attendees: [],
      isAllDay: false,
      startDateTime,
      endDateTime: startDateTime + 3_600_000,
      recurrence: null,
      calendarId: this.calendarId,
      ...fields,
    };
  }
}
