import type { StoreKind, StoreRecords } from '../StoreRecords';

/** A record as it crosses the wire. */
export type SyncItem = Readonly<Record<string, unknown>>;

export interface SyncField {
  readonly field: string;
  /** Where this client notes its own changes of the field. Only fields that have one are merged. */
  readonly syncCounter?: string;
  /** Where the record holds the service's time of the field's last change. */
  readonly updateTime: string;
}

/** What a request asks for beside its items. */
export type SyncConfiguration = Readonly<Record<string, string>>;

export interface SyncRequestKind {
  isFirstSync: boolean;
  isRecoverySync: boolean;
}

/** How the records of one kind cross the wire and meet local changes. */
export interface SyncLogic<K extends StoreKind = StoreKind> {
  readonly name: K;
  readonly fieldsConfiguration: readonly SyncField[];
  /** Fields that the service never sees. */
  readonly clientFields: ReadonlySet<string>;
  getDtoId(item: SyncItem): string;
  /** A new, clean record that nobody else holds yet; its sync counters come from the local one. */
  mapDtoToModel(item: SyncItem, local?: StoreRecords[K]): StoreRecords[K];
  mapModelToDto(record: StoreRecords[K]): SyncItem;
  /** Whether the record says that it is gone. */
  shouldRemoveModelFromStore(record: StoreRecords[K]): boolean;
  getSyncConfiguration?(request: SyncRequestKind): SyncConfiguration | undefined;
}
