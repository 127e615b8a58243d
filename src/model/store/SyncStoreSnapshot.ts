import type { PerKind, StoreRecord } from './StoreRecords';
import type { SyncStore } from './SyncStore';
import type { RecordsByKind } from './SyncStoreEvents';

/** The indexes that a snapshot includes. */
export const SNAPSHOT_INDEXES = [
  'boardsSectionIds',
  'sectionsCardIds',
  'boardsTeamsTagIds',
  'cardsAttachmentIds',
  'cardsChecklistIds',
  'cardsChecklistItemIds',
  'tasksMyDayEntryIds',
  'tasksAttachmentsIds',
  'tasksCheckedSubTasksIds',
  'tasksUncheckedSubTasksIds',
  'groceryBoardsSectionIds',
  'grocerySectionsCardIds',
] as const satisfies readonly (keyof SyncStore)[];

/** A read-only view of a store. The maps are the store's live maps, not copies. */
export type SyncStoreSnapshot = RecordsByKind &
  Pick<
    SyncStore,
    'clientSyncCounter' | 'lastUpdateDate' | 'categoriesUncheckedTaskIds' | (typeof SNAPSHOT_INDEXES)[number]
  > & {
    /** Incremented for every "will-update" and "sync" event. */
    readonly updateVersion: number;
  };

/** The snapshot that a page loads on start-up. The page builds the maps and indexes itself. */
export type SyncIpcSnapshot = PerKind<readonly StoreRecord[]> &
  Pick<SyncStore, 'clientSyncCounter' | 'lastUpdateDate'> & {
    /** Whether the service is reachable. Later changes arrive as "connectivity-change" events. */
    readonly isOnline: boolean;
  };
