import type { ChildIds } from '../../../model/store/SyncStore';

/** Returns the records that one of the store's parent-to-children indexes lists for a parent. */
export function getChildren<Record>(
  index: ChildIds,
  parentId: string,
  records: ReadonlyMap<string, Record>,
): Record[] {
  return [...(index.get(parentId) ?? [])].flatMap((id) => records.get(id) ?? []);
}
