/*
 * Collects tracked events in memory and posts them as one JSON array. `track` adds a complete
 * record, then either sends at once when the batch is full or makes sure that a timer is running.
 * Each route, including the page's closing, ends in `_send`, which resets the timer and takes over
 * the waiting records.
 */
import { logErrorBound } from '../../base/logError';
import { getServiceOrigin } from '../../model/config/getServiceOrigin';
import { getAppVersion } from '../../model/getAppVersion';
import { getPlatformForApi } from '../../model/getPlatformForApi';
import { fetchUncached } from '../kit/utils/fetchUncached';
import type { AnalyticsExtras, AnalyticsTracker } from './AnalyticsProvider';

const MAX_BATCH_SIZE = 20;
const BATCH_DELAY_MS = 500;

interface Options {
  auth: { getUserDetails(): { readonly id: string } | null };
  getInstallationId: () => string;
  osVersion: string;
}

/** Sends usage events to the service in batches. A batch that fails to send is dropped. */
export class Analytics implements AnalyticsTracker {
  static create(options: Options): Analytics {
    const analytics = new Analytics(options);
    // Send the last batch before the page closes. The instance lives as long as the page, so the listener is
    // never removed.
    window.addEventListener('pagehide', () => analytics._send());
    return analytics;
  }

  private _records: object[] = [];
  private _timer: number | undefined;

  constructor(private readonly _options: Options) {}

  track(eventName: string, extras?: AnalyticsExtras): void {
    const { auth, getInstallationId, osVersion } = this._options;
    // User and time are read now, not when sending, so an event tracked just before a sign-out
    // keeps its user. Fields after the spread win over extras of the same name.
    this._records.push({
      event_name: eventName,
      ...extras,
      time: Date.now(),
      user_id: auth.getUserDetails()?.id ?? null,
      installation_id: getInstallationId(),
      platform: getPlatformForApi(),
      os_version: osVersion,
      app_version: getAppVersion(),
    });
    // The timer runs from the first waiting record and later ones don't postpone it: events at 0,
    // 100 and 400 ms leave together at about 500 ms.
    if (this._records.length === MAX_BATCH_SIZE) this._send();
    else this._timer ??= window.setTimeout(() => this._send(), BATCH_DELAY_MS);
  }

  /**
   * If a parameter is repeated, the map keeps its last value.
   */
  getUtms(): ReadonlyMap<string, string> {
    return new Map([...new URLSearchParams(location.search)].filter(([name]) => name.startsWith('utm_')));
  }

  private _send(): void {
    clearTimeout(this._timer);
    // Without this reset, `??=` in `track` would never start another timer.
    this._timer = undefined;
    const records = this._records;
    if (records.length === 0) return;
    // A new array is installed before the request starts, so later events join the next batch.
    this._records = [];
    // `keepalive` lets the request outlive the page, which the send on `pagehide` relies on.
    fetchUncached(`${getServiceOrigin()}/content/analytics`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json; charset=UTF-8' },
      body: JSON.stringify(records),
      keepalive: true,
    }).catch(logErrorBound('Analytics#_send()', 'debug'));
  }
}
