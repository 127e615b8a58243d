import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';

type FieldName<K extends StoreKind> = Exclude<keyof StoreRecords[K] & string, 'get' | 'set'>;

/** A field and its new value. */
export type FieldEdit<K extends StoreKind> = {
  [Name in FieldName<K>]: { readonly key: Name; readonly value: StoreRecords[K][Name] };
}[FieldName<K>];

/** What a screen asks for: a new value in one field of one record. */
export type RecordEdit<K extends StoreKind> = FieldEdit<K> & { readonly id: string };

/** An edit together with the record it is for and the store's current count. */
export type RecordUpdate<K extends StoreKind> = FieldEdit<K> & {
  readonly model: StoreRecords[K];
  readonly clientSyncCounter: number;
};
