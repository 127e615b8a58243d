import type { StoreKind, StoreRecords } from '../StoreRecords';
import type { SyncField, SyncItem, SyncLogic } from './SyncLogic';
import { toModel } from './toModel';

interface SyncLogicRules<K extends StoreKind> {
  name: K;
  fields?: readonly SyncField[];
  /** Beside `dirty` and the sync counters. */
  clientFields?: readonly (keyof StoreRecords[K] & string)[];
  isRemoved?: (record: StoreRecords[K]) => boolean;
  /** What an incoming item becomes where its members don't simply go into the fields of their names. */
  incoming?: (item: SyncItem, local: StoreRecords[K] | undefined, built: SyncItem) => SyncItem;
  /** The same for what goes out. */
  outgoing?: (record: StoreRecords[K]) => SyncItem;
  getSyncConfiguration?: SyncLogic<K>['getSyncConfiguration'];
}

/** A field that is merged on its own. */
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
      // Straight into the record: a copy of the item would cost several times as much as the record itself.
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
