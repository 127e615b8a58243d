import type { SyncUpdates } from './SyncUpdates';

const MERGED_KINDS = ['attachment', 'category', 'label', 'task'] as const;

/**
 * Merges the attachments, lists, labels and tasks of several updates. Other kinds are taken from the first
 * update only.
 */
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
