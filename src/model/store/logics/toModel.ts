import { STORE_RECORD_CLASSES, type StoreKind, type StoreRecords } from '../StoreRecords';

/** Creates a record of the given kind. Throws if the data is invalid. */
export function toModel<K extends StoreKind>(kind: K, data: object): StoreRecords[K] {
  if (!Object.hasOwn(STORE_RECORD_CLASSES, kind))
    throw new Error(`cloneModel(): Doesn't support "${kind}" type`);
  return new STORE_RECORD_CLASSES[kind](data as never) as StoreRecords[K];
}
