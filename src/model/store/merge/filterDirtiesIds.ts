type Records = ReadonlyMap<string, { readonly dirty: number }>;

/** Returns the IDs of the dirty records by scanning the whole map. `SyncStore.getAllDirtyIdsOf` is faster. */
export function filterDirtiesIds(records: Records): Set<string> {
  const ids = new Set<string>();
  for (const [id, { dirty }] of records) if (dirty === 1) ids.add(id);
  return ids;
}

export function someDirties(records: Records): boolean {
  for (const { dirty } of records.values()) if (dirty === 1) return true;
  return false;
}
