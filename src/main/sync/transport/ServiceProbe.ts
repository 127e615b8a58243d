import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { SyncTimings } from '../SyncTimings';

export interface ServiceProbeEvents {
  /** Called when the first ping fails, unless the outage was known before. */
  onUnreachable: () => void;
  onReachable: (wasOutage: boolean) => void;
}

/** Pings the service from the first sign of an outage until it responds. */
export class ServiceProbe {
  private _timer: NodeJS.Timeout | undefined;
  private _request: AbortController | undefined;
  private _isOutage = false;

  constructor(
    private readonly _serviceOrigin: string,
    private readonly _timings: SyncTimings,
    private readonly _events: ServiceProbeEvents,
  ) {}

  get isRunning(): boolean {
    return this._timer !== undefined;
  }

  /** Whether a request or a ping has failed and the service hasn't responded since. */
  get isOutage(): boolean {
    return this._isOutage;
  }

  /** Starts pinging, at once unless a request has just failed, which is what `isOutage` tells. */
  start({ isOutage = false } = {}): void {
    this._isOutage ||= isOutage;
    if (this.isRunning) return;
    if (isOutage) this._pingLater();
    else void this._ping();
  }

  /** Pings without waiting for the usual delay. Returns false if there is no outage. */
  pingInOutage(): boolean {
    if (this._isOutage && !this._request) {
      clearTimeout(this._timer);
      void this._ping();
    }
    return this._isOutage;
  }

  stop(): void {
    clearTimeout(this._timer);
    this._timer = undefined;
    this._request?.abort();
    this._request = undefined;
    this._isOutage = false;
  }

  private _pingLater(): void {
    this._timer = setTimeout(() => void this._ping(), this._timings.probe);
  }

  private async _ping(): Promise<void> {
    const request = new AbortController();
    this._request = request;
    this._timer = setTimeout(() => request.abort(), this._timings.ping);
    const isReachable = await this._isReachable(request.signal);
    // The probe has been stopped, and may have been started again.
    if (this._request !== request) return;
    this._request = undefined;
    clearTimeout(this._timer);
    const wasOutage = this._isOutage;
    if (isReachable) {
      this.stop();
      this._events.onReachable(wasOutage);
      return;
    }
    this._isOutage = true;
    this._pingLater();
    if (!wasOutage) this._events.onUnreachable();
  }

  private async _isReachable(signal: AbortSignal): Promise<boolean> {
    try {
      const response = await fetch(this._serviceOrigin + SERVICE_PATHS.ping, { signal });
      // An unread body would keep the connection busy.
      await response.body?.cancel();
      // Any response, even an HTTP error, shows that the service is reachable.
      return true;
    } catch {
      return false;
    }
  }
}
