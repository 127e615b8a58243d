import { DocumentStore } from '../../storage/DocumentStore';
import { hash } from '../../storage/hash';
import type { ServiceDatabase } from '../../storage/ServiceDatabase';
import type { CalendarFile, CalendarServer, ServerCalendar } from './CalendarServer';

/** This domain can't exist, so no real Apple ID ends in it. */
const SAMPLE_DOMAIN = '@icloud.example';

/** Only sample data is behind it. */
export const SAMPLE_PASSWORD = 'sample';

export function isSampleUser(username: string): boolean {
  return username.toLowerCase().endsWith(SAMPLE_DOMAIN);
}

/** Stores the calendars of a sample Apple ID in the service's database, so that no server is needed. */
export class SampleServer implements CalendarServer {
  readonly home: string;
  private readonly _calendars: DocumentStore<ServerCalendar>;
  private readonly _files: DocumentStore<CalendarFile>;

  constructor(database: ServiceDatabase, username: string) {
    this.home = `https://caldav.icloud.example/${encodeURIComponent(username.toLowerCase())}/`;
    this._calendars = new DocumentStore(database, 'sampleCalendar');
    this._files = new DocumentStore(database, 'sampleCalendarFile');
  }

  get isEmpty(): boolean {
    return this._calendars.list(this.home).length === 0;
  }

  /** Returns the calendar's URL. */
  addCalendar(path: string, calendar: Omit<ServerCalendar, 'url'>): string {
    const url = `${this.home}${path}/`;
    this._calendars.save(this.home, url, { url, ...calendar });
    return url;
  }

  addFile(url: string, text: string): void {
    const etag = hash(text);
    this._files.save(url.slice(0, url.lastIndexOf('/') + 1), url, { url, text, etag });
  }

  async listCalendars(): Promise<ServerCalendar[]> {
    return this._calendars.list(this.home);
  }

  async listFiles(calendarUrl: string): Promise<CalendarFile[]> {
    return this._files.list(calendarUrl);
  }

  async findFile(url: string): Promise<CalendarFile | null> {
    return this._files.find(url)?.data ?? null;
  }

  async createFile(url: string, text: string): Promise<boolean> {
    if (this._files.find(url)) return false;
    this.addFile(url, text);
    return true;
  }

  async replaceFile({ url, etag }: CalendarFile, text: string): Promise<boolean> {
    if (this._files.find(url)?.data.etag !== etag) return false;
    this.addFile(url, text);
    return true;
  }

  async deleteFile({ url, etag }: CalendarFile): Promise<boolean> {
    const existing = this._files.find(url);
    if (existing && existing.data.etag !== etag) return false;
    this._files.delete(url);
    return true;
  }
}
