import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useSpacesWithAdminPermission } from '../../../data/workspaces/useSpacesWithAdminPermission';
import { useSyncUnreadBoards } from '../../../data/workspaces/useSyncUnreadBoards';
import { AppSidebarSpace } from './AppSidebarSpace';

/** One section for each of the user's workspaces. */
export function AppSidebarSpaces({ spaces }: { spaces: ReadonlyMap<string, SpaceRecord> }) {
  const administered = useSpacesWithAdminPermission();
  const unreadBoards = useSyncUnreadBoards();
  return Array.from(spaces.values(), (space) => (
    <AppSidebarSpace
      key={space.id}
      space={space}
      isAdmin={administered.has(space.id)}
      unreadBoards={unreadBoards}
    />
  ));
}
