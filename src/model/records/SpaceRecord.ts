import { ShowCardCheckboxMode } from '../enums/ShowCardCheckboxMode';
import type { WorkspacePermissionLevel } from '../enums/WorkspacePermissionLevel';
import { WorkspaceTypeT } from '../enums/WorkspaceTypeT';
import { defineRecord } from './defineRecord';
import { field, synced } from './field';
import type { Member } from './Member';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** A workspace. */
export class SpaceRecord extends defineRecord(
  'SpaceRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    dirty: field(0),
    name: field(''),
    description: field(''),
    creationDate: field(0),
    /** By board id. The user belongs to a board whose value is neither null nor false. */
    currentUserBoards: field<Readonly<Record<string, unknown>>>({}),
    currentUserGroceryBoards: field<Readonly<Record<string, unknown>>>({}),
    spaceType: field(WorkspaceTypeT.Work),
    /** What the signed-in user may do here, such as "create_board". */
    spacePermissions: field<readonly string[]>([]),
    /** By public user id, in order of joining. */
    members: field<Readonly<Record<string, Member<WorkspacePermissionLevel>>>>({}),
    /** Flags that clients keep on the workspace; always replaced as a whole. */
    metadata: synced<Readonly<Record<string, unknown>> | null>(null),
    lastUpdateDate: field<number | undefined>(undefined),
    aiFeaturesEnabled: field(false),
    /** A member has accepted the AI terms for the workspace. */
    aiFeatureConsent: field(false),
    userInfoLastUpdateDate: field<number | null>(null),
    showCheckboxForCards: field(ShowCardCheckboxMode.Never),
  },
  { required: ['id'] },
) {}
