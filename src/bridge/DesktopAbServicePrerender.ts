/*
 * Keeps a local list of experiments that can be read synchronously, while changes are sent over
 * the channel. Updates from the channel replace the list and notify listeners, except for those
 * counted as echoes of the page's own changes.
 */
import { createSingleEventEmitter } from '../base/createSingleEventEmitter';
import { logError } from '../base/logError';
import type { PageChannel } from '../base/PageChannel';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';

export interface AbExperiment {
  name: string;
  group: string;
  properties: Record<string, unknown>;
}

/** The page's copy of the A/B experiments. */
export class DesktopAbServicePrerender {
  /**
   * Use this instead of the constructor, which doesn't subscribe to updates.
   */
  static create(channel: PageChannel): DesktopAbServicePrerender {
    const service = new DesktopAbServicePrerender(channel);
    channel.on(DesktopIpcAction.AB_EXPERIMENTS_UPDATE, ({ experiments }: { experiments: AbExperiment[] }) =>
      service._handleUpdate(experiments),
    );
    return service;
  }

  private readonly _emitter = createSingleEventEmitter();
  private _experiments: readonly AbExperiment[] = [];
  private _ignoreCounter = 0;

  constructor(private readonly _channel: PageChannel) {}

  get experiments(): readonly AbExperiment[] {
    return this._experiments;
  }

  /** The number of pending broadcasts that only echo this page's own `setExperiments` calls. */
  get ignoreOnExperimentsUpdateCounter(): number {
    return this._ignoreCounter;
  }

  onExperimentsUpdate(listener: () => void): () => void {
    return this._emitter.on(listener);
  }

  /**
   * Stores nothing itself, and a failed request rejects for the caller instead of being logged.
   */
  async fetchFromServer(email: string): Promise<void> {
    await this._channel.request(DesktopIpcAction.AB_FETCH, email);
  }

  /**
   * Clears the local list at once, without notifying listeners or waiting for the request.
   */
  reset(): void {
    this._experiments = [];
    this._channel
      .request(DesktopIpcAction.AB_RESET)
      .catch((error) => logError(error, 'DesktopAbServicePrerender#clearSilentStoredExperiments()'));
  }

  setExperiments(experiments: readonly AbExperiment[], clientId: string): void {
    this._experiments = experiments;
    try {
      // Listeners run before the request is sent and already see the new list. If one throws,
      // `finally` still sends it.
      this._emitter.emit();
    } finally {
      this._ignoreCounter++;
      this._channel
        .request(DesktopIpcAction.AB_SET_EXPERIMENTS, experiments, clientId)
        .catch((error) => logError(error, 'DesktopAbServicePrerender#setExperiments()'));
    }
  }

  private _handleUpdate(experiments: readonly AbExperiment[]): void {
    this._experiments = experiments;
    // After two calls of `setExperiments`, the next two updates replace the list silently and the
    // third notifies listeners.
    if (this._ignoreCounter > 0) this._ignoreCounter--;
    else this._emitter.emit();
  }
}
