import type { StoreKind, StoreRecords } from '../StoreRecords';
import type { SyncField, SyncItem, SyncLogic } from './SyncLogic';
import { toModel } from './toModel';

interface SyncLogicRules<K extends StoreKind> {
  name: K;
  fields?: readonly SyncField[];
  /** Fields that are not sent to the service, in addition to `dirty` and the sync counters. */
  clientFields?: readonly (keyof StoreRecords[K] & string)[];
  isRemoved?: (record: StoreRecords[K]) => boolean;
  /** Returns overrides for the fields that cannot be copied directly from an incoming item. */
  incoming?: (item: SyncItem, local: StoreRecords[K] | undefined, built: SyncItem) => SyncItem;
  /** Returns overrides for the fields that cannot be copied directly to an outgoing item. */
  outgoing?: (record: StoreRecords[K]) => SyncItem;
  getSyncConfiguration?: SyncLogic<K>['getSyncConfiguration'];
}

/** Describes a field that is merged individually, using the standard names of its companion fields. */
export function createField(field: string): SyncField {
  return { field, syncCounter: `${field}SyncCounter`, updateTime: `${field}UpdateTime` };
}

export function createSyncLogic<K extends StoreKind>({
  name,
  fields = [],
  clientFields = [],
  isRemoved = () => false,
  incoming,
  outgoing,
  getSyncConfiguration,
}: SyncLogicRules<K>): SyncLogic<K> {
  const counters = fields.flatMap(({ syncCounter }) => syncCounter ?? []);
  const hidden = new Set<string>(['dirty', ...counters, ...clientFields]);

  return {
    name,
    fieldsConfiguration: fields,
    clientFields: hidden,
    getDtoId: (item) => item.id as string,
    mapDtoToModel(item, local) {
      // Mutate the new record, because copying the item first would be several times slower.
      const record = toModel(name, item) as unknown as Record<string, unknown>;
      record.dirty = 0;
      for (const counter of counters) record[counter] = (local as SyncItem | undefined)?.[counter] ?? null;
      return Object.assign(record, incoming?.(item, local, record)) as unknown as StoreRecords[K];
    },
    mapModelToDto(record) {
      const item: Record<string, unknown> = {};
      for (const [field, value] of Object.entries(record)) {
        if (value !== undefined && !hidden.has(field)) item[field] = value;
      }
      return Object.assign(item, outgoing?.(record));
    },
    shouldRemoveModelFromStore: isRemoved,
    ...(getSyncConfiguration && { getSyncConfiguration }),
  };
}
