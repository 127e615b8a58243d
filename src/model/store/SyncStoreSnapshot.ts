import type { SyncStore } from './SyncStore';
import type { RecordsByKind } from './SyncStoreEvents';

/** The indexes that readers get beside the records. */
export const SNAPSHOT_INDEXES = [
  'boardsSectionIds',
  'sectionsCardIds',
  'boardsTeamsTagIds',
  'cardsChecklistIds',
  'cardsChecklistItemIds',
  'tasksMyDayEntryIds',
  'tasksAttachmentsIds',
  'tasksCheckedSubTasksIds',
  'tasksUncheckedSubTasksIds',
  'groceryBoardsSectionIds',
  'grocerySectionsCardIds',
] as const satisfies readonly (keyof SyncStore)[];

/** A store as its readers see it: its own live maps, which they never change. */
export type SyncStoreSnapshot = RecordsByKind &
  Pick<
    SyncStore,
    'clientSyncCounter' | 'lastUpdateDate' | 'categoriesUncheckedTaskIds' | (typeof SNAPSHOT_INDEXES)[number]
  > & {
    /** Raised with every "will-update" and "sync" event. */
    readonly updateVersion: number;
  };

/** What a page reads when it starts; it lists the tasks of a list by itself. */
export type SyncIpcSnapshot = Omit<SyncStoreSnapshot, 'categoriesUncheckedTaskIds'>;
