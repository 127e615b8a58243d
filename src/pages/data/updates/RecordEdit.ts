import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';

type FieldName<K extends StoreKind> = Exclude<keyof StoreRecords[K] & string, 'get' | 'set'>;

/** A field and its new value. */
export type FieldEdit<K extends StoreKind> = {
  [Name in FieldName<K>]: { readonly key: Name; readonly value: StoreRecords[K][Name] };
}[FieldName<K>];

/** A request to set one field of the record with the given ID. */
export type RecordEdit<K extends StoreKind> = FieldEdit<K> & { readonly id: string };

/** An edit together with the record to apply it to and the store's current sync counter. */
export type RecordUpdate<K extends StoreKind> = FieldEdit<K> & {
  readonly model: StoreRecords[K];
  readonly clientSyncCounter: number;
};
