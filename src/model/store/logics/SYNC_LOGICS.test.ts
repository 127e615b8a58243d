/*
 * Checks the per-kind conversions between wire items and records in both directions. Two helpers
 * look up the logic of a kind and feed it minimal data, and the table tests compare just the
 * fields that a kind treats specially. The remaining tests cover the completeness of the logic
 * table and the fields that must stay on the client.
 */
import { expect, test } from 'vitest';
import { MyDayEntryStatus } from '../../enums/MyDayEntryStatus';
import { STORE_RECORD_CLASSES, type StoreKind, type StoreRecord } from '../StoreRecords';
import { TYPES } from '../TYPES';
import { SYNC_LOGICS, SYNC_LOGICS_BY_KIND } from './SYNC_LOGICS';
import type { SyncItem, SyncLogic } from './SyncLogic';

function receive(kind: StoreKind, item: object, local?: object): StoreRecord {
  const logic = SYNC_LOGICS_BY_KIND[kind] as unknown as SyncLogic;
  // The item is spread last, so a case can override the placeholder IDs. `local` is passed on as
  // plain data, which works because the mapping only reads fields from it.
  return logic.mapDtoToModel({ id: 'x', globalTaskId: 'task', ...item }, local as StoreRecord | undefined);
}

function send(kind: StoreKind, record: object): SyncItem {
  const logic = SYNC_LOGICS_BY_KIND[kind] as unknown as SyncLogic;
  const source = { id: 'x', globalTaskId: 'task', ...record };
  // Building a real record first brings in the class's own defaults. That is why the board case
  // can expect `emoji: null` without setting it.
  return logic.mapModelToDto(new STORE_RECORD_CLASSES[kind](source as never) as StoreRecord);
}

test('every record kind has a sync logic', () => {
  // Both lists are sorted because they come from different objects, whose key order may differ.
  expect(SYNC_LOGICS.map(({ name }) => name).sort()).toEqual([...TYPES].sort());
});

test.each<[StoreKind, object, object]>([
  ['attachment', { deleted: true }, { deleted: 1 }],
  ['category', { isDeleted: true, default: true }, { isDeleted: 1, isDefault: false }],
  ['label', { isDeleted: true }, { isDeleted: true }],
  ['task', { status: 'DONE' }, { status: 'DONE', deleted: 1, appleReminderId: null }],
  ['task', { status: 'CHECKED', priority: 'Urgent', dirty: 1 }, { deleted: 0, priority: 'Urgent', dirty: 0 }],
  ['space', {}, { currentUserGroceryBoards: {} }],
  [
    'card',
    {},
    { recurrence: null, userReminders: null, hasUnreadActivity: null, unreadChatMentionCount: null },
  ],
  ['myDayEntry', { referencedObject: { id: 'milk' } }, { referencedObject: undefined }],
  ['groceryCard', { pendingInitialSync: true }, { pendingInitialSync: null }],
])('maps an incoming %s from %j', (kind, item, expected) => {
  expect(receive(kind, item)).toMatchObject(expected);
});

test('keeps client-only fields from the local record when mapping an incoming one', () => {
  const item = { emojiSyncCounter: 99, createdByCurrentUser: false };
  const local = { emojiSyncCounter: 4, createdByCurrentUser: true };
  // The item's counter of 99 is ignored in favour of the local 4, since counters describe edits
  // made on this client.
  expect(receive('board', item, local)).toMatchObject(local);
  expect(receive('board', item)).toMatchObject({ emojiSyncCounter: null, createdByCurrentUser: null });
});

test.each<[StoreKind, object, object]>([
  ['attachment', { deleted: 1 }, { deleted: true }],
  ['category', { isDefault: true, isDeleted: 0 }, { default: true, isDefault: true, isDeleted: false }],
  ['board', { createdByCurrentUser: true }, { __type: 'BoardRecord', emoji: null }],
  ['card', { pendingInitialSync: true }, { name: '' }],
  ['task', { deleted: 1, evernoteNotes: 'old' }, { evernoteNotes: 'old', alert: null }],
  ['myDayEntry', { referencedObject: { id: 'milk' } }, { status: MyDayEntryStatus.UNCHECKED }],
])('omits client-only fields from an outgoing %s', (kind, record, expected) => {
  // Every case gets `dirty: 1`, so that there is always at least one client-only field to strip.
  const item = send(kind, { ...record, dirty: 1 });
  expect(item).toMatchObject(expected);
  const ownFields = /^dirty$|SyncCounter$|^pendingInitialSync$|^referencedObject$|^createdByCurrentUser$/;
  expect(Object.keys(item).filter((name) => ownFields.test(name))).toEqual([]);
  // Tasks hide `deleted` as a client field, while attachments send it as a boolean.
  expect('deleted' in item).toBe(kind === 'attachment');
  expect(Object.values(item)).not.toContain(undefined);
});
