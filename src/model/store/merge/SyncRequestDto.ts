import type { SyncConfiguration, SyncItem } from '../logics/SyncLogic';
import type { PerKind } from '../StoreRecords';

export interface SyncRequestModels {
  items: SyncItem[];
  config?: SyncConfiguration;
}

/** What the service is told: the changed records of each kind. */
export interface SyncRequestDto {
  syncId: number;
  models: PerKind<SyncRequestModels>;
}
