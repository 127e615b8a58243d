export interface ServerCalendar {
  readonly url: string;
  readonly name: string;
  readonly color: string;
  /** Calendars are sorted by this number, written as text. The first one is the account's primary calendar. */
  readonly order: string;
}

/** An iCalendar file with one event, or one series and its changed occurrences. */
export interface CalendarFile {
  readonly url: string;
  readonly text: string;
  /** Identifies this version of the file. */
  readonly etag: string | null;
}

/** Where the calendars of an Apple ID are stored. */
export interface CalendarServer {
  listCalendars(): Promise<ServerCalendar[]>;
  /** Returns at least the files whose events overlap the time from `start` to `end`, in milliseconds. */
  listFiles(calendarUrl: string, start: number, end: number): Promise<CalendarFile[]>;
  findFile(url: string): Promise<CalendarFile | null>;
  /** Returns false if the URL is taken. */
  createFile(url: string, text: string): Promise<boolean>;
  /** Returns false if the file has changed on the server since it was read. */
  replaceFile(file: CalendarFile, text: string): Promise<boolean>;
  /** Returns false if the file has changed on the server since it was read. */
  deleteFile(file: CalendarFile): Promise<boolean>;
}
