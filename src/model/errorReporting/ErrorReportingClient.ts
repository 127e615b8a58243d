/*
 * Collects context about the running application and posts errors and messages to a reporting
 * service. Tags, extras and the user are held in the current scope and recent events in a capped
 * list of breadcrumbs; both are read when a report is sent. The capture methods all end in
 * captureEvent(), which drops third-party errors and hands the rest to _send(). Until init() has
 * supplied a DSN, reports go to the log.
 */
import { logError } from '../../base/logError';
import { runtime } from '../runtime';
import type { Breadcrumb, ReportLevel } from './Breadcrumb';

const MAX_BREADCRUMBS = 100;

export interface ErrorReportingOptions {
  readonly dsn: string;
  readonly environment: string;
  readonly release: string;
  readonly ignoreErrors: readonly string[];
  readonly denyUrls: readonly RegExp[];
}

export interface ReportedUser {
  readonly id: string;
  readonly email: string;
}

export interface ReportContext {
  readonly level?: ReportLevel;
  readonly tags?: Readonly<Record<string, string>>;
  readonly extra?: Readonly<Record<string, unknown>>;
}

export interface ReportEvent extends ReportContext {
  readonly message: string;
  readonly stack?: string | undefined;
}

/** The data that is attached to every report made while this scope is active. */
export class ReportScope {
  constructor(
    readonly tags: Record<string, string> = {},
    readonly extra: Record<string, unknown> = {},
    public user: ReportedUser | null = null,
  ) {}

  setTag(name: string, value: string): void {
    this.tags[name] = value;
  }

  setExtra(name: string, value: unknown): void {
    this.extra[name] = value;
  }

  /**
   * The copy is shallow: setting a tag or extra on it leaves the original alone, but objects
   * inside `extra` are shared.
   */
  copy(): ReportScope {
    return new ReportScope({ ...this.tags }, { ...this.extra }, this.user);
  }
}

/** Sends reports as JSON to the configured DSN. Without a DSN, reports are only logged. */
export class ErrorReportingClient {
  private _options: ErrorReportingOptions | undefined;
  private _scope = new ReportScope();
  private _breadcrumbs: Breadcrumb[] = [];
  private _lastEventId: string | undefined;

  /**
   * Call this once, because each call with a DSN adds the listeners again.
   */
  init(options: ErrorReportingOptions): void {
    this._options = options;
    // Without a DSN there is nothing to do, because uncaught errors are already logged.
    if (options.dsn) this._listenForUncaught();
  }

  setUser(user: ReportedUser | null): void {
    this._scope.user = user;
  }

  setTag(name: string, value: string): void {
    this._scope.setTag(name, value);
  }

  setExtra(name: string, value: unknown): void {
    this._scope.setExtra(name, value);
  }

  /**
   * Gives the callback a copy of the scope and restores the outer one even if it throws. Report
   * synchronously inside it: if it returns a promise, the outer scope is back before the promise
   * settles.
   */
  withScope<Result>(run: (scope: ReportScope) => Result): Result {
    const outer = this._scope;
    this._scope = outer.copy();
    try {
      return run(this._scope);
    } finally {
      this._scope = outer;
    }
  }

  addBreadcrumb(breadcrumb: Breadcrumb): void {
    const { category, data } = breadcrumb;
    if (category === 'xhr' && this._isDenied(String(data?.url))) return;
    // 1 - 100 is -99, so the newest 99 are kept and the new one makes at most 100.
    this._breadcrumbs = [...this._breadcrumbs.slice(1 - MAX_BREADCRUMBS), breadcrumb];
  }

  captureMessage(message: string, context: ReportLevel | ReportContext = 'info'): string {
    return this.captureEvent({ message, ...(typeof context === 'string' ? { level: context } : context) });
  }

  /**
   * Any value can be thrown. One that is not an Error is reported as its string without a stack,
   * so 404 becomes the message "404".
   */
  captureException(error: unknown): string {
    const { message, stack } = error instanceof Error ? error : { message: String(error), stack: undefined };
    return this.captureEvent({ message, stack, level: 'error' });
  }

  /**
   * Returns an ID even for a dropped error, while lastEventId() keeps that of the last event
   * passed to _send().
   */
  captureEvent(event: ReportEvent): string {
    const id = crypto.randomUUID().replaceAll('-', '');
    if (!this._isThirdPartyError(event)) {
      this._lastEventId = id;
      this._send(id, event);
    }
    return id;
  }

  lastEventId(): string | undefined {
    return this._lastEventId;
  }

  private _listenForUncaught(): void {
    const capture = (error: unknown) => this.captureException(error);
    const { window, process } = runtime;
    if (window) {
      // Some error events carry no error object, so the message stands in for it.
      window.addEventListener('error', ({ error, message }) => capture(error ?? message));
      window.addEventListener('unhandledrejection', ({ reason }) => capture(reason));
    } else {
      // Unlike "uncaughtException", this event doesn't prevent the process from exiting.
      process?.on('uncaughtExceptionMonitor', capture);
    }
  }

  /**
   * The patterns must not have the "g" flag, with which test() remembers its position between
   * calls.
   */
  private _isDenied(url: string): boolean {
    return this._options?.denyUrls.some((pattern) => pattern.test(url)) ?? false;
  }

  /** Whether the error comes from third-party code running inside the application's pages. */
  private _isThirdPartyError({ message, stack }: ReportEvent): boolean {
    // The first stack line with a URL is taken as the place where the error was raised.
    const raisedAt = stack?.split('\n').find((line) => line.includes('://')) ?? '';
    return (
      (this._options?.ignoreErrors.some((text) => message.includes(text)) ?? false) ||
      (stack ?? message).includes('extension:') ||
      (stack?.startsWith('FirebaseError') ?? false) ||
      this._isDenied(raisedAt)
    );
  }

  private _send(id: string, event: ReportEvent): void {
    const { dsn, environment, release } = this._options ?? { dsn: '' };
    if (!dsn) {
      logError(
        event.stack ?? event.message,
        'ErrorReportingClient',
        event.level === 'error' ? 'error' : 'info',
      );
      return;
    }
    // The DSN's user name is the key. `origin` leaves it out, because fetch() refuses URLs that
    // contain credentials.
    const { username: key, origin, pathname } = new URL(dsn);
    const { tags, extra, user } = this._scope;
    // The event's own tags and extras win over the scope's where names are equal. The timestamp is
    // in seconds.
    const report = {
      ...event,
      event_id: id,
      timestamp: Date.now() / 1000,
      environment,
      release,
      user,
      tags: { ...tags, ...event.tags },
      extra: { ...extra, ...event.extra },
      breadcrumbs: this._breadcrumbs,
    };
    const headers = { 'Content-Type': 'application/json', Authorization: `Basic ${btoa(`${key}:`)}` };
    // Inside the executor, a synchronous throw, such as from JSON.stringify() on a circular extra,
    // becomes a rejection and is logged instead of reaching the caller.
    new Promise((resolve) =>
      resolve(
        fetch(origin + pathname, { method: 'POST', headers, body: JSON.stringify(report), keepalive: true }),
      ),
    ).catch((error) => logError(error, 'ErrorReportingClient#_send()', 'debug'));
  }
}
