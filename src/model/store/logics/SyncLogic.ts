import type { StoreKind, StoreRecords } from '../StoreRecords';

/** A record in the wire format. */
export type SyncItem = Readonly<Record<string, unknown>>;

export interface SyncField {
  readonly field: string;
  /**
   * The name of the field that holds the counter of the last local edit. `processSyncResponseDtos` only
   * compares fields that have such a counter.
   */
  readonly syncCounter?: string;
  /** The name of the field that holds the service's time of the last change. */
  readonly updateTime: string;
}

/** Options that a request sends for one record kind in addition to its items. */
export type SyncConfiguration = Readonly<Record<string, string>>;

export interface SyncRequestKind {
  isFirstSync: boolean;
  isRecoverySync: boolean;
}

/** Defines how the records of one kind are converted to and from the wire format, and how they are merged. */
export interface SyncLogic<K extends StoreKind = StoreKind> {
  readonly name: K;
  readonly fieldsConfiguration: readonly SyncField[];
  /** Fields that are never sent to the service. */
  readonly clientFields: ReadonlySet<string>;
  getDtoId(item: SyncItem): string;
  /** Returns a new record that is not dirty, with the sync counters copied from `local`. */
  mapDtoToModel(item: SyncItem, local?: StoreRecords[K]): StoreRecords[K];
  mapModelToDto(record: StoreRecords[K]): SyncItem;
  /** Whether the record is marked as deleted, archived or otherwise no longer visible. */
  shouldRemoveModelFromStore(record: StoreRecords[K]): boolean;
  getSyncConfiguration?(request: SyncRequestKind): SyncConfiguration | undefined;
}
