import type { SyncUpdates } from './SyncUpdates';

const MERGED_KINDS = ['attachment', 'category', 'label', 'task'] as const;

/** Joins updates of tasks and what belongs to them. Any other kind comes from the first update alone. */
export function concatSyncUpdates(updates: readonly SyncUpdates[]): SyncUpdates | undefined {
  const [first, ...others] = updates;
  if (!first) return undefined;
  const joined: Record<string, readonly unknown[] | undefined> = { ...first };
  for (const kind of MERGED_KINDS) {
    const lists = others.flatMap((update): readonly unknown[] => update[kind] ?? []);
    if (lists.length > 0) joined[kind] = [...(first[kind] ?? []), ...lists];
  }
  return joined as SyncUpdates;
}
