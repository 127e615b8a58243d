import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { SyncTimings } from '../SyncTimings';

/** Pings the service during an outage until it responds again. */
export class ServiceProbe {
  private _timer: NodeJS.Timeout | undefined;
  private _request: AbortController | undefined;

  constructor(
    private readonly _serviceOrigin: string,
    private readonly _timings: SyncTimings,
    private readonly _onReachable: () => void,
  ) {}

  get isRunning(): boolean {
    return this._timer !== undefined;
  }

  start(): void {
    this.stop();
    this._timer = setTimeout(() => void this._ping(), this._timings.probe);
  }

  stop(): void {
    clearTimeout(this._timer);
    this._timer = undefined;
    this._request?.abort();
  }

  private async _ping(): Promise<void> {
    this._request = new AbortController();
    const { signal } = this._request;
    this._timer = setTimeout(() => this.start(), this._timings.request);
    // Any response, even an HTTP error, shows that the service is reachable.
    const isReachable = await fetch(this._serviceOrigin + SERVICE_PATHS.ping, { signal }).then(
      () => true,
      () => false,
    );
    if (signal.aborted) return;
    if (!isReachable) return this.start();
    this.stop();
    this._onReachable();
  }
}
