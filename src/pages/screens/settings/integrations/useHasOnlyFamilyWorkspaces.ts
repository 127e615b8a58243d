/*
 * Tells whether the user has workspaces and all of them are of the family type.
 */
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import { useSyncSpaces } from '../../../data/workspaces/useSyncSpaces';

/** False for a user without a workspace. */
export function useHasOnlyFamilyWorkspaces(): boolean {
  const spaces = [...useSyncSpaces().values()];
  // The length check is needed because every returns true for an empty array.
  return spaces.length > 0 && spaces.every(({ spaceType }) => spaceType === WorkspaceTypeT.Family);
}
