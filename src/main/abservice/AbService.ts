/*
 * Keeps the experiment groups in memory and tells listeners when they change. Whether groups are
 * fetched here or passed in, they go through `setExperiments`, which stores the client ID, drops
 * malformed entries and then emits. Only the ID outlasts a restart: the constructor reads it back,
 * while the groups start out empty.
 */
import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';
import { ABSERVICE_EXPERIMENTS } from '../../model/config/experiments';
import { getServiceOrigin } from '../../model/config/getServiceOrigin';
import { SERVICE_PATHS } from '../../model/config/servicePaths';
import { HttpError } from '../../model/errors/HttpError';
import { getPlatformForApi } from '../../model/getPlatformForApi';
import type { DesktopStorageMain } from '../storage/DesktopStorageMain';
import { ABSERVICE_CLIENT_ID_LS_KEY } from '../storage/storeKeys';

export interface AbExperiment {
  name: string;
  group: string;
  properties: Record<string, unknown>;
}

/**
 * The empty object lets null and undefined be destructured; they then fail the first check. Arrays
 * are excluded separately, because `typeof []` is 'object' too.
 */
function isExperiment(value: unknown): value is AbExperiment {
  const { name, group, properties } = (value ?? {}) as Partial<AbExperiment>;
  return (
    typeof name === 'string' &&
    typeof group === 'string' &&
    typeof properties === 'object' &&
    properties !== null &&
    !Array.isArray(properties)
  );
}

/** Holds the A/B experiment groups that the service has assigned to this installation. */
export class AbService {
  private readonly _updateEmitter = createSingleEventEmitter();
  private _clientId: string;
  private _experiments: readonly AbExperiment[] = [];

  constructor(private readonly _storage: Pick<DesktopStorageMain, 'getItem' | 'setItem'>) {
    this._clientId = _storage.getItem(ABSERVICE_CLIENT_ID_LS_KEY) ?? '';
  }

  get experiments(): readonly AbExperiment[] {
    return this._experiments;
  }

  onExperimentsUpdate(listener: () => void): () => void {
    return this._updateEmitter.on(listener);
  }

  /** Keeps the stored client ID, so that the installation gets the same groups after a restart. */
  reset(): void {
    // Cleared in memory only. The stored copy is read again at the next construction.
    this._clientId = '';
    this._experiments = [];
    this._updateEmitter.emit();
  }

  setExperiments(experiments: readonly unknown[], clientId: string): void {
    this._clientId = clientId;
    this._storage.setItem(ABSERVICE_CLIENT_ID_LS_KEY, clientId);
    // One malformed entry doesn't discard the others. The emit comes last, so listeners read the
    // new groups.
    this._experiments = experiments.filter(isExperiment);
    this._updateEmitter.emit();
  }

  /**
   * If the request fails, this rejects and leaves the present groups and client ID as they were.
   */
  async fetchFromServer(email: string): Promise<void> {
    const url = new URL(SERVICE_PATHS.experiments, getServiceOrigin());
    url.search = new URLSearchParams({
      platform: getPlatformForApi(),
      client_id: this._clientId,
      email,
      required_experiments: JSON.stringify(ABSERVICE_EXPERIMENTS),
    }).toString();
    const response = await fetch(url);
    if (!response.ok) throw new HttpError(response, 0, await response.text());
    const { experiments, client_id } = (await response.json()) as {
      experiments: unknown[];
      client_id: string;
    };
    this.setExperiments(experiments, client_id);
  }
}
