import type { SyncConfiguration, SyncItem } from '../logics/SyncLogic';
import type { PerKind } from '../StoreRecords';

export interface SyncRequestModels {
  items: SyncItem[];
  config?: SyncConfiguration;
}

/** A sync request, which contains the dirty records of each kind. */
export interface SyncRequestDto {
  syncId: number;
  models: PerKind<SyncRequestModels>;
}
