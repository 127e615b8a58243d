/** An event that happened before an error and is included in the error's report. */
export interface Breadcrumb {
  readonly type?: string | undefined;
  readonly level?: ReportLevel | undefined;
  readonly event_id?: string | undefined;
  /** A short name such as "sync". */
  readonly category?: string | undefined;
  readonly message?: string | undefined;
  readonly data?: Readonly<Record<string, unknown>> | undefined;
  readonly timestamp?: number | undefined;
}

export type ReportLevel = 'fatal' | 'error' | 'warning' | 'log' | 'info' | 'debug';
