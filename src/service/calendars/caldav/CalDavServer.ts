import {
  calendarQuery,
  type DAVResponse,
  fetchCalendarUserAddresses,
  fetchHomeUrl,
  fetchPrincipalUrl,
  propfind,
  serviceDiscovery,
} from 'tsdav';
import { ServiceError } from '../../http/ServiceError';
import type { CalendarFile, CalendarServer, ServerCalendar } from './CalendarServer';

const TIMEOUT_MS = 20_000;
const LOOPBACK_HOSTS = ['127.0.0.1', 'localhost', '[::1]'];
const NOT_FOUND = [404, 410];
const PRECONDITION_FAILED = 412;

export interface Credentials {
  readonly username: string;
  readonly password: string;
}

/** What a CalDAV server says about its user. */
export interface CalDavUser {
  /** The URL of the folder that contains the user's calendars. It can be on another host than the server. */
  readonly home: string;
  /** The e-mail addresses under which the user is invited to events. */
  readonly addresses: readonly string[];
}

function createFailure(): ServiceError {
  return new ServiceError(502, "The calendar server didn't respond as expected. Try again later");
}

/** Reads and writes the calendars on a CalDAV server. */
export class CalDavServer implements CalendarServer {
  /** Signs in to the server. Throws if it can't be reached or refuses the password. */
  static async findUser(serverUrl: string, credentials: Credentials): Promise<CalDavUser> {
    const { origin } = new URL(serverUrl);
    const request = createFetch([origin], credentials);
    const account = { accountType: 'caldav', serverUrl, rootUrl: serverUrl } as const;
    try {
      const principal = await findPrincipal(account, request);
      const found = { ...account, ...principal };
      const home = await fetchHomeUrl({ account: found, fetch: request });
      const addresses = await fetchCalendarUserAddresses({ account: found, fetch: request }).catch(() => []);
      const mails = addresses
        .filter((address) => /^mailto:/i.test(address))
        .map((address) => address.slice(7));
      if (credentials.username.includes('@')) mails.push(credentials.username);
      return {
        home: home.replace(/\/?$/, '/'),
        addresses: [...new Set(mails.map((mail) => mail.toLowerCase()))],
      };
    } catch (error) {
      throw error instanceof ServiceError ? error : createFailure();
    }
  }

  private readonly _fetch: typeof fetch;

  constructor(
    private readonly _home: string,
    credentials: Credentials,
  ) {
    this._fetch = createFetch([new URL(_home).origin], credentials);
  }

  async listCalendars(): Promise<ServerCalendar[]> {
    const responses = await propfind({
      url: this._home,
      props: {
        'd:displayname': {},
        'd:resourcetype': {},
        'ca:calendar-color': {},
        'ca:calendar-order': {},
        'c:supported-calendar-component-set': {},
      },
      depth: '1',
      fetch: this._fetch,
    });
    return checkResponses(responses).flatMap(({ href, props = {} }, index) => {
      if (!('calendar' in (props.resourcetype ?? {}))) return [];
      const components = [props.supportedCalendarComponentSet?.comp ?? []].flat();
      const isForEvents = components.some(({ _attributes }) => _attributes?.name === 'VEVENT');
      if (components.length > 0 && !isForEvents) return [];
      return {
        url: `${getChildUrl(this._home, href)}/`,
        name: readText(props.displayname) || 'Calendar',
        // Apple appends the opacity.
        color: /^#[\da-f]{6}/i.exec(readText(props.calendarColor))?.[0] ?? '',
        order: readText(props.calendarOrder) || String(index),
      };
    });
  }

  async listFiles(calendarUrl: string, start: number, end: number): Promise<CalendarFile[]> {
    const range = { start: toUtcText(start), end: toUtcText(end) };
    const responses = await calendarQuery({
      url: calendarUrl,
      props: { 'd:getetag': {}, 'c:calendar-data': {} },
      filters: {
        'comp-filter': {
          _attributes: { name: 'VCALENDAR' },
          'comp-filter': { _attributes: { name: 'VEVENT' }, 'time-range': { _attributes: range } },
        },
      },
      depth: '1',
      fetch: this._fetch,
    });
    return checkResponses(responses).flatMap(({ href, props }) => {
      const text = readText(props?.calendarData);
      return text
        ? { url: getChildUrl(calendarUrl, href), text, etag: readText(props?.getetag) || null }
        : [];
    });
  }

  async findFile(url: string): Promise<CalendarFile | null> {
    const response = await this._fetch(url);
    if (NOT_FOUND.includes(response.status)) return null;
    if (!response.ok) throw createFailure();
    return { url, text: await response.text(), etag: response.headers.get('ETag') };
  }

  createFile(url: string, text: string): Promise<boolean> {
    return this._change(url, { method: 'PUT', body: text }, { 'If-None-Match': '*' });
  }

  replaceFile({ url, etag }: CalendarFile, text: string): Promise<boolean> {
    return this._change(url, { method: 'PUT', body: text }, etag ? { 'If-Match': etag } : {});
  }

  deleteFile({ url, etag }: CalendarFile): Promise<boolean> {
    return this._change(url, { method: 'DELETE' }, etag ? { 'If-Match': etag } : {});
  }

  private async _change(url: string, init: RequestInit, condition: Record<string, string>): Promise<boolean> {
    const headers = { 'Content-Type': 'text/calendar; charset=utf-8', ...condition };
    const { ok, status } = await this._fetch(url, { ...init, headers });
    if (status === PRECONDITION_FAILED) return false;
    if (ok || (init.method === 'DELETE' && NOT_FOUND.includes(status))) return true;
    throw new ServiceError(502, `The calendar server refused the change (${status})`);
  }
}

/** Asks the URL itself, and otherwise the one that the server publishes for CalDAV. */
async function findPrincipal(
  account: { accountType: 'caldav'; serverUrl: string; rootUrl: string },
  request: typeof fetch,
): Promise<{ rootUrl: string; principalUrl: string }> {
  const { rootUrl } = account;
  try {
    return { rootUrl, principalUrl: await fetchPrincipalUrl({ account, fetch: request }) };
  } catch (error) {
    if (error instanceof ServiceError) throw error;
    const published = await serviceDiscovery({ account, fetch: request });
    const found = { ...account, rootUrl: published };
    return { rootUrl: published, principalUrl: await fetchPrincipalUrl({ account: found, fetch: request }) };
  }
}

/** Returns a `fetch` that adds the password, and refuses to send it to any other server or in the clear. */
function createFetch(origins: readonly string[], { username, password }: Credentials): typeof fetch {
  const authorization = `Basic ${Buffer.from(`${username}:${password}`).toString('base64')}`;
  return async (input, init) => {
    const { origin, protocol, hostname, href } = new URL(String(input));
    if (!origins.includes(origin) || (protocol !== 'https:' && !LOOPBACK_HOSTS.includes(hostname))) {
      throw new ServiceError(502, 'The calendar server must use https, and may not refer to another server');
    }
    const headers = new Headers(init?.headers);
    headers.set('Authorization', authorization);
    const signal = AbortSignal.timeout(TIMEOUT_MS);
    const response = await fetch(href, { ...init, headers, signal, redirect: 'manual' }).catch(() => {
      throw new ServiceError(502, "The calendar server can't be reached");
    });
    if (response.status === 401) {
      throw new ServiceError(400, 'The calendar server refused the Apple ID or the app-specific password');
    }
    if (response.status >= 500) throw createFailure();
    return response;
  };
}

/**
 * Returns the URL of an entry in a folder. Some servers encode the same folder differently in `href`, but URLs
 * are compared with the folder's own to decide who gets the password.
 */
function getChildUrl(folderUrl: string, href = ''): string {
  const name = href.replace(/\/$/, '').split('/').at(-1) ?? '';
  return new URL(`./${name}`, folderUrl).href;
}

function checkResponses(responses: DAVResponse[]): DAVResponse[] {
  if (responses.some(({ ok, props }) => !ok && !props)) throw createFailure();
  return responses;
}

/** The XML parser turns texts into numbers, and elements with attributes or CDATA into objects. */
function readText(value: unknown): string {
  if (typeof value !== 'object' || value === null) return String(value ?? '');
  const { _cdata, _text } = value as { _cdata?: unknown; _text?: unknown };
  return String(_cdata ?? _text ?? '');
}

function toUtcText(time: number): string {
  return new Date(time).toISOString().replace(/[-:]|\.\d+/g, '');
}
