import { STORE_RECORD_CLASSES, type StoreKind, type StoreRecords } from '../../../model/store/StoreRecords';
import type { RecordUpdate } from './RecordEdit';
import { SyncCounterFields } from './SyncCounterFields';

interface RecordStatics<Model> {
  create(source: Model): Model;
  isKeyEqual(model: Model, name: string, value: unknown): boolean;
  setMutable(model: Model, name: string, value: unknown): void;
}

/**
 * Returns a copy of the record with the values applied, marked dirty and with the sync counters of those
 * fields set. Returns the same record if it already has all the values.
 */
export function changeRecord<K extends StoreKind>(
  kind: K,
  model: StoreRecords[K],
  values: Partial<StoreRecords[K]>,
  clientSyncCounter: number,
): StoreRecords[K] {
  const RecordClass = STORE_RECORD_CLASSES[kind] as unknown as RecordStatics<StoreRecords[K]>;
  const changes = Object.entries(values);
  const isRecord = model instanceof STORE_RECORD_CLASSES[kind];
  if (isRecord && changes.every(([name, value]) => RecordClass.isKeyEqual(model, name, value))) return model;

  const copy = RecordClass.create(model);
  for (const [name, value] of changes) {
    RecordClass.setMutable(copy, name, value);
    const counter = SyncCounterFields[kind]?.get(name);
    if (counter) RecordClass.setMutable(copy, counter, clientSyncCounter);
  }
  RecordClass.setMutable(copy, 'dirty', 1);
  return copy;
}

/** Like `changeRecord`, for a single field. */
export function updateRecord<K extends StoreKind>(
  kind: K,
  { model, key, value, clientSyncCounter }: RecordUpdate<K>,
): StoreRecords[K] {
  const values: Record<string, unknown> = { [key]: value };
  return changeRecord(kind, model, values as Partial<StoreRecords[K]>, clientSyncCounter);
}
