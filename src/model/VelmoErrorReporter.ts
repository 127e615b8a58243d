/*
 * Gives the process one shared error-reporting client behind a small set of methods. `init` checks
 * the environment, configures the client and sets the tags that identify the process; later calls
 * add to the client's state or send a report. Most methods simply delegate, but those that take a
 * user or a breadcrumb pass on only the fields they name, which keeps other data out of the
 * reports.
 */
import type { Breadcrumb, ReportLevel } from './errorReporting/Breadcrumb';
import {
  ErrorReportingClient,
  type ReportContext,
  type ReportedUser,
  type ReportScope,
} from './errorReporting/ErrorReportingClient';
import {
  APP_STORE,
  DENY_URLS,
  ENVIRONMENT,
  ERROR_REPORTING_DSN,
  IGNORE_ERRORS,
  RELEASE,
  VALID_ENVIRONMENTS,
} from './errorReporting/errorReportingSettings';

/** The process-wide client. Use it through `VelmoErrorReporter`. */
export const ErrorReportingAdapter = new ErrorReportingClient();

/**
 * Each value becomes a tag of the same name, which tells the reports of different processes and
 * windows apart.
 */
export interface ReportingProcess {
  readonly app_platform: string;
  readonly app_os: string;
  readonly app_window: string;
}

/** Reports this process's errors, together with the user and the preceding breadcrumbs. */
export const VelmoErrorReporter = {
  /** Call once per process, before any other method. */
  init({ app_platform, app_os, app_window }: ReportingProcess): void {
    // Checked first, so a wrong environment fails at start-up and leaves the client unconfigured.
    if (!VALID_ENVIRONMENTS.has(ENVIRONMENT)) {
      throw new Error(`VelmoErrorReporter#init(): "${ENVIRONMENT}" is not a valid environment`);
    }
    ErrorReportingAdapter.init({
      dsn: ERROR_REPORTING_DSN,
      environment: ENVIRONMENT,
      release: RELEASE,
      denyUrls: DENY_URLS,
      ignoreErrors: IGNORE_ERRORS,
    });
    // `app_store` comes from the settings and the other three from the caller. The names of these
    // properties are the tag names, so renaming one changes the reports.
    const tags = { app_store: APP_STORE, app_os, app_platform, app_window };
    for (const [name, value] of Object.entries(tags)) ErrorReportingAdapter.setTag(name, value);
  },

  // Picks `id` and `email` because an object with more properties also fits the type. A user
  // passed with a `name` is reported without it.
  setUserLogin({ id, email }: ReportedUser): void {
    ErrorReportingAdapter.setUser({ id, email });
  },

  setUserLogout(): void {
    ErrorReportingAdapter.setUser(null);
  },

  setTag(name: string, value: string): void {
    ErrorReportingAdapter.setTag(name, value);
  },

  setExtra(name: string, value: unknown): void {
    ErrorReportingAdapter.setExtra(name, value);
  },

  // The context can be just a level, such as 'warning'. The returned id is the `event_id` of the
  // report.
  captureMessage(message: string, context?: ReportLevel | ReportContext): string {
    return ErrorReportingAdapter.captureMessage(message, context);
  },

  // Accepts `unknown` because JavaScript can throw any value, for example a string.
  captureException(error: unknown): string {
    return ErrorReportingAdapter.captureException(error);
  },

  /** Tags and extras that the callback sets on the scope apply only to reports made inside the callback. */
  withScope<Result>(run: (scope: ReportScope) => Result): Result {
    // Passes on the callback's result, so a call can wrap code whose value is needed.
    return ErrorReportingAdapter.withScope(run);
  },

  lastEventId(): string | undefined {
    return ErrorReportingAdapter.lastEventId();
  },

  // Copies the fields by name, so extra properties of the caller's object are left out. A new
  // field of `Breadcrumb` must be added in both lists here, or it will be dropped silently.
  addBreadcrumb({ type, level, event_id, category, message, data, timestamp }: Breadcrumb): void {
    ErrorReportingAdapter.addBreadcrumb({ type, level, event_id, category, message, data, timestamp });
  },
};
