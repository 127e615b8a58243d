import { DEFAULT_TABLE_VIEW_SETTINGS, type TableViewSettings } from '../config/TABLE_VIEW_CONFIG';
import type { BoardPermissionLevel } from '../enums/BoardPermissionLevel';
import { BoardStatus } from '../enums/BoardStatus';
import { BoardViewType } from '../enums/BoardViewType';
import { defineRecord } from './defineRecord';
import { field, hasTypeField, synced, timed, typeField } from './field';
import type { Member } from './Member';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

export class BoardRecord extends defineRecord(
  'BoardRecord',
  {
    __type: typeField('BoardRecord'),
    id: field(NOT_INITIALIZED_ID),
    creationDate: field(0),
    description: timed<string | null>(null),
    dirty: field(0),
    /** Not sent to the service. */
    createdByCurrentUser: field<boolean | null>(null),
    isPrivate: field(false),
    lastUpdateDate: field<number | null>(null),
    name: timed(''),
    emoji: synced<string | null>(null),
    position: synced<string | null>(null),
    spaceId: field(NOT_INITIALIZED_ID),
    status: timed(BoardStatus.ACTIVE),
    /** Keyed by public user ID, in the order the members joined. */
    members: field<Readonly<Record<string, Member<BoardPermissionLevel>>>>({}),
    /** The signed-in user's permissions on this board, such as "edit_board". */
    boardPermissions: field<readonly string[]>([]),
    /** Overrides of the default permissions, keyed by permission name and then by permission level. */
    customPermissions: field<Readonly<
      Record<string, Readonly<Partial<Record<BoardPermissionLevel, boolean>>>>
    > | null>(null),
    /** Null while the public view is off. */
    publicViewUrl: field<string | null>(null),
    /** Emails sent to this address become cards. Null while the feature is off. */
    emailToBoardAddress: field<string | null>(null),
    emailToBoardDefaultSection: field<string | null>(null),
    webPreferredView: synced(BoardViewType.Kanban),
    tableViewConfig: synced<TableViewSettings | null>(DEFAULT_TABLE_VIEW_SETTINGS),
    calendarViewConfig: synced<{ readonly period: string } | null>(null),
    /** Null while the signed-in user has not subscribed to the board's activity. */
    activityNotificationConfig: synced<Readonly<Record<string, unknown>> | null>(null),
  },
  { required: ['id'] },
) {}

export function isBoardRecord(value: unknown): value is BoardRecord {
  return hasTypeField(value, 'BoardRecord');
}
