import { logError } from '../../../base/logError';
import { notFound, ServiceError } from '../../http/ServiceError';
import type { BridgeEvent } from './BridgeEvent';
import type { CalendarFile, CalendarServer } from './CalendarServer';
import { describeWithoutMessage } from './describeWithoutMessage';
import { EventFile } from './EventFile';

const DAY_MS = 24 * 60 * 60 * 1000;

/** How often a change is repeated if another program keeps changing the same event. */
const MAX_ATTEMPTS = 4;

/** Reads and writes the events of one calendar on a CalDAV server in the form that clients use. */
export class AppleCalendar {
  constructor(
    private readonly _server: CalendarServer,
    private readonly _url: string,
    /** The e-mail addresses of the account's owner. */
    private readonly _addresses: readonly string[],
    private readonly _now: () => Date,
  ) {}

  /** Returns the events and occurrences between two days, of which the second is not included. */
  async list(firstDay: string, endDay: string): Promise<BridgeEvent[]> {
    // These are days of the user, whose time zone is this computer's.
    const start = new Date(`${firstDay}T00:00:00`).getTime();
    const end = new Date(`${endDay}T00:00:00`).getTime();
    // The server doesn't know that time zone, so all-day events need a margin.
    const files = await this._server.listFiles(this._url, start - DAY_MS, end + DAY_MS);
    return files.flatMap(({ url, text }) => {
      try {
        const events = EventFile.parse(text, this._addresses).list(start, end);
        return events.map((event) => ({ ...event, canonical_url: url }));
      } catch (error) {
        // One malformed event must not hide the others.
        logError(describeWithoutMessage(error), 'An event was left out');
        return [];
      }
    });
  }

  /** `id` is that of an event, a series or an occurrence in the file. */
  async get(url: string, id: string): Promise<BridgeEvent> {
    const file = await this._findFile(url);
    const event = file && EventFile.parse(file.text, this._addresses).find(id);
    if (!event) throw notFound('event');
    return { ...event, canonical_url: url };
  }

  async create(event: BridgeEvent): Promise<void> {
    const file = EventFile.create(event, this._addresses, this._now());
    // If the URL is taken, this is the same request again, because the response was lost.
    await this._server.createFile(`${this._url}${encodeURIComponent(event.id)}.ics`, String(file));
  }

  async update(url: string, event: BridgeEvent): Promise<void> {
    await this._change(url, (file) => {
      if (!file.update(event, this._now())) throw notFound('event');
    });
  }

  async delete(url: string, id: string): Promise<void> {
    // A repeated request finds nothing to delete.
    if (await this._findFile(url)) await this._change(url, (file) => file.delete(id));
  }

  async answer(url: string, status: string): Promise<void> {
    await this._change(url, (file) => {
      if (!file.answer(status)) throw new ServiceError(400, 'You are not invited to this event');
    });
  }

  /** Repeats the change on the newest version if another program has changed the file meanwhile. */
  private async _change(url: string, edit: (file: EventFile) => void): Promise<void> {
    for (let attempt = 0; attempt < MAX_ATTEMPTS; attempt++) {
      const current = await this._findFile(url);
      if (!current) throw notFound('event');
      const file = EventFile.parse(current.text, this._addresses);
      edit(file);
      const isSaved = file.isEmpty
        ? await this._server.deleteFile(current)
        : await this._server.replaceFile(current, String(file));
      if (isSaved) return;
    }
    throw new ServiceError(409, 'Another program keeps changing this event');
  }

  /** Clients choose the URL and the password is sent to it, so it must be that of a file in this calendar. */
  private async _findFile(url: string): Promise<CalendarFile | null> {
    const isInCalendar = URL.canParse(url) && new URL(url).href === url && url.startsWith(this._url);
    if (!isInCalendar || !/^[^/?#]+$/.test(url.slice(this._url.length))) {
      throw new ServiceError(400, 'The event is not in this calendar');
    }
    return this._server.findFile(url);
  }
}
