import { RecordUtils } from '../../../model/records/RecordUtils';
import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import type { RecordEdit, RecordUpdate } from './RecordEdit';

interface BatchRules<K extends StoreKind> {
  /** `caller` and `noun` are the function name and the record name to use in warnings. */
  readonly caller: string;
  readonly noun: string;
  readonly update: (update: RecordUpdate<K>) => StoreRecords[K];
  /** Returns whether a record is read-only, for example because it is archived. */
  readonly isFrozen?: (record: StoreRecords[K]) => boolean;
  readonly isNameValid?: (name: string) => boolean;
}

interface Batch<K extends StoreKind> {
  readonly records: ReadonlyMap<string, StoreRecords[K]>;
  readonly updates: Iterable<RecordEdit<K>>;
  readonly clientSyncCounter: number;
}

/**
 * Applies the edits in order and returns the changed records by ID. Skips edits of missing or read-only
 * records, edits that change nothing, and invalid names.
 */
export function updateRecords<K extends StoreKind>(
  { caller, noun, update, isFrozen, isNameValid }: BatchRules<K>,
  { records, updates, clientSyncCounter }: Batch<K>,
): Map<string, StoreRecords[K]> {
  const changed = new Map<string, StoreRecords[K]>();
  for (const edit of updates) {
    const { id, key, value } = edit;
    const model = changed.get(id) ?? records.get(id);
    if (!model) {
      console.warn(`${caller}(): You try to update ${noun} id of "${id}" that doesn't exist`);
      continue;
    }
    if (RecordUtils.isEqual(model[key], value) || isFrozen?.(model)) continue;
    if (key === 'name' && isNameValid && !isNameValid(value as string)) continue;
    changed.set(id, update({ ...edit, model, clientSyncCounter }));
  }
  return changed;
}
