/*
 * Declares how user records and My Day entries take part in syncing, by passing names, field lists
 * and callbacks to `createSyncLogic`.
 */
import { MyDayEntryVisibilityStatus } from '../../enums/MyDayEntryVisibilityStatus';
import { createField, createSyncLogic } from './createSyncLogic';

export const UserSyncLogic = createSyncLogic({ name: 'user' });

export const MyDayEntrySyncLogic = createSyncLogic({
  name: 'myDayEntry',
  fields: [
    createField('position'),
    createField('status'),
    createField('visibilityStatus'),
    createField('objectInfo'),
  ],
  clientFields: ['referencedObject'],
  // Either dismissed status marks the entry as removed; an unknown status does not.
  isRemoved: ({ visibilityStatus }) =>
    visibilityStatus === MyDayEntryVisibilityStatus.DISMISSED ||
    visibilityStatus === MyDayEntryVisibilityStatus.AUTO_DISMISSED,
  incoming: () => ({ referencedObject: undefined }),
});
