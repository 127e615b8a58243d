import { logErrorBound } from '../../base/logError';
import { getServiceOrigin } from '../../model/config/getServiceOrigin';
import { getAppVersion } from '../../model/getAppVersion';
import { getPlatformForApi } from '../../model/getPlatformForApi';
import type { AnalyticsExtras, AnalyticsTracker } from './AnalyticsProvider';

const MOST_RECORDS = 20;
const DELAY = 1000;

interface Options {
  auth: { getUserDetails(): { readonly id: string } | null };
  getInstallationId: () => string;
  osVersion: string;
}

/** Counts how the application is used, by names and numbers. What can't be sent is forgotten. */
export class Analytics implements AnalyticsTracker {
  static create(options: Options): Analytics {
    const analytics = new Analytics(options);
    // It lives as long as the page, whose last events would otherwise be lost.
    window.addEventListener('pagehide', () => analytics._send());
    return analytics;
  }

  private _records: object[] = [];
  private _timer: number | undefined;

  constructor(private readonly _options: Options) {}

  track(eventName: string, extras?: AnalyticsExtras): void {
    const { auth, getInstallationId, osVersion } = this._options;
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
    if (this._records.length === MOST_RECORDS) this._send();
    else this._timer ??= window.setTimeout(() => this._send(), DELAY);
  }

  getUtms(): ReadonlyMap<string, string> {
    return new Map([...new URLSearchParams(location.search)].filter(([name]) => name.startsWith('utm_')));
  }

  private _send(): void {
    clearTimeout(this._timer);
    this._timer = undefined;
    const records = this._records;
    if (records.length === 0) return;
    this._records = [];
    fetch(`${getServiceOrigin()}/content/analytics`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json; charset=UTF-8' },
      body: JSON.stringify(records),
      keepalive: true,
    }).catch(logErrorBound('Analytics#_send()', 'debug'));
  }
}
