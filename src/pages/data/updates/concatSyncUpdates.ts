import type { StoreKind } from '../../../model/store/StoreRecords';
import type { SyncUpdates } from './SyncUpdates';

const MERGED_KINDS = ['attachment', 'category', 'label', 'task'] as const;

type MergedKind = (typeof MERGED_KINDS)[number];

/** Updates that contain only the kinds that `concatSyncUpdates` merges, so that it can't drop any records. */
export type MergeableUpdates = Pick<SyncUpdates, MergedKind> & {
  readonly [K in Exclude<StoreKind, MergedKind>]?: never;
};

export function concatSyncUpdates(updates: readonly MergeableUpdates[]): SyncUpdates | undefined {
  const [first, ...others] = updates;
  if (!first) return undefined;
  const joined: Record<string, readonly unknown[] | undefined> = { ...first };
  for (const kind of MERGED_KINDS) {
    const lists = others.flatMap((update): readonly unknown[] => update[kind] ?? []);
    if (lists.length > 0) joined[kind] = [...(first[kind] ?? []), ...lists];
  }
  return joined as SyncUpdates;
}
