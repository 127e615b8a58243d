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
    /** Keyed by board ID. The user is a member of a board if its value is neither null nor false. */
    currentUserBoards: field<Readonly<Record<string, unknown>>>({}),
    currentUserGroceryBoards: field<Readonly<Record<string, unknown>>>({}),
    spaceType: field(WorkspaceTypeT.Work),
    /** The signed-in user's permissions in this workspace, such as "create_board". */
    spacePermissions: field<readonly string[]>([]),
    /** Keyed by public user ID, in the order the members joined. */
    members: field<Readonly<Record<string, Member<WorkspacePermissionLevel>>>>({}),
    /** Flags that clients store on the workspace. The object is always replaced as a whole, never merged. */
    metadata: synced<Readonly<Record<string, unknown>> | null>(null),
    lastUpdateDate: field<number | undefined>(undefined),
    aiFeaturesEnabled: field(false),
    /** Whether a member has accepted the AI terms for the workspace. */
    aiFeatureConsent: field(false),
    userInfoLastUpdateDate: field<number | null>(null),
    showCheckboxForCards: field(ShowCardCheckboxMode.Never),
  },
  { required: ['id'] },
) {}
