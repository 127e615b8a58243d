/*
 * Defines how spaces, boards, sections, custom views, custom fields with their values, and tags
 * are synced. Each definition passes its rules to `createSyncLogic`, which builds the converters
 * and hides the sync counters from outgoing items. Kinds without an `isRemoved` rule are never
 * reported as removable.
 */
import { BoardStatus } from '../../enums/BoardStatus';
import { CustomFieldStatus } from '../../enums/CustomFieldStatus';
import { CustomViewStatus } from '../../enums/CustomViewStatus';
import { SectionStatus } from '../../enums/SectionStatus';
import { TeamsTagStatus } from '../../enums/TeamsTagStatus';
import { createField, createSyncLogic } from './createSyncLogic';
import { toSpaceTypeEnum } from './wireEnums';

export const SpaceSyncLogic = createSyncLogic({
  name: 'space',
  fields: [createField('metadata')],
  // Reads the type from the record already built from the item, not from the raw item.
  incoming: (_item, _local, space) => ({ spaceType: toSpaceTypeEnum(space.spaceType) }),
});

/**
 * The names must match the record's fields exactly, because `createField` accepts any string and
 * derives the companions from it: `emoji` gives `emojiSyncCounter` and `emojiUpdateTime`.
 */
export const BoardSyncLogic = createSyncLogic({
  name: 'board',
  fields: [
    createField('emoji'),
    createField('position'),
    createField('webPreferredView'),
    createField('tableViewConfig'),
    createField('calendarViewConfig'),
    createField('activityNotificationConfig'),
  ],
  clientFields: ['createdByCurrentUser'],
  isRemoved: (board) => board.status === BoardStatus.ARCHIVED,
  // The service's value is overwritten by the local one. `??` keeps a local false, and a board
  // without a local record gets null.
  incoming: (_item, local) => ({ createdByCurrentUser: local?.createdByCurrentUser ?? null }),
});

export const SectionSyncLogic = createSyncLogic({
  name: 'section',
  fields: [createField('position'), createField('name')],
  isRemoved: (section) => section.status === SectionStatus.ARCHIVED,
});

export const CustomViewSyncLogic = createSyncLogic({
  name: 'userCustomView',
  fields: [createField('name'), createField('metadata')],
  isRemoved: (view) => view.status === CustomViewStatus.DELETED,
});

export const CustomFieldSyncLogic = createSyncLogic({
  name: 'customField',
  fields: [createField('name')],
  isRemoved: (field) => field.status === CustomFieldStatus.DELETED,
});

export const CustomFieldValueSyncLogic = createSyncLogic({
  name: 'customFieldValue',
  // This field has no update time of its own, so the record's is used.
  fields: [{ field: 'value', syncCounter: 'valueSyncCounter', updateTime: 'lastUpdateDate' }],
});

/**
 * Unlike for boards and sections, `status` has its own counter here, so archiving a tag is merged
 * like any other field edit.
 */
export const TeamsTagSyncLogic = createSyncLogic({
  name: 'tag',
  fields: [
    createField('color'),
    createField('name'),
    createField('status'),
    createField('boardId'),
    createField('position'),
  ],
  isRemoved: (tag) => tag.status === TeamsTagStatus.ARCHIVED,
});
