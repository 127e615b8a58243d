import type { ChildIds } from '../../../model/store/SyncStore';

/** The records that an index of the store lists under a parent. */
export function getChildren<Record>(
  index: ChildIds,
  parentId: string,
  records: ReadonlyMap<string, Record>,
): Record[] {
  return [...(index.get(parentId) ?? [])].flatMap((id) => records.get(id) ?? []);
}
