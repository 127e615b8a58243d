import type { BoardPermissionLevel } from '../enums/BoardPermissionLevel';
import { BoardStatus } from '../enums/BoardStatus';
import { defineRecord } from './defineRecord';
import { field, hasTypeField, synced, timed, typeField } from './field';
import type { Member } from './Member';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** A grocery list in a workspace. */
export class GroceryBoardRecord extends defineRecord('GroceryBoardRecord', {
  __type: typeField('GroceryBoardRecord'),
  id: field(NOT_INITIALIZED_ID),
  spaceId: field(NOT_INITIALIZED_ID),
  status: timed(BoardStatus.ACTIVE),
  /** Keyed by public user ID, in the order the members joined. */
  members: field<Readonly<Record<string, Member<BoardPermissionLevel>>>>({}),
  boardPermissions: field<readonly string[]>([]),
  creationDate: field(0),
  lastUpdateDate: field<number | null>(null),
  position: synced<string | null>(null),
  name: synced(''),
  dirty: field(0),
}) {}

export function isGroceryBoardRecord(value: unknown): value is GroceryBoardRecord {
  return hasTypeField(value, 'GroceryBoardRecord');
}
