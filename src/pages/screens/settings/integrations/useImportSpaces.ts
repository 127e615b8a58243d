import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useSyncSpaces } from '../../../data/workspaces/useSyncSpaces';

/** Returns the workspaces into which the user may import boards. */
export function useImportSpaces(): readonly SpaceRecord[] {
  return [...useSyncSpaces().values()].filter(({ spacePermissions }) =>
    spacePermissions.includes('import_space'),
  );
}
