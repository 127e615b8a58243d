import { STORE_RECORD_CLASSES, type StoreKind, type StoreRecords } from '../StoreRecords';

/** A new record of the kind's class. Fails where the class refuses the data. */
export function toModel<K extends StoreKind>(kind: K, data: object): StoreRecords[K] {
  if (!Object.hasOwn(STORE_RECORD_CLASSES, kind))
    throw new Error(`cloneModel(): Doesn't support "${kind}" type`);
  return new STORE_RECORD_CLASSES[kind](data as never) as StoreRecords[K];
}
