import { useNow2 } from '../../kit/hooks/useNow2';
import { useSyncCardAssignedToMe } from '../cards/useSyncMyCards';
import { useShowMulticolumnOverdue } from '../settings/userSettingsKeys';
import { useSyncOpenCount } from '../tasks/useSyncOpenCount';

/** Returns the number of the user's open tasks and assigned cards, for the sidebar. */
export function useSyncTaskGroupsShortcutAllTasksCounter(): number {
  const [showOverdue] = useShowMulticolumnOverdue();
  return (
    useSyncOpenCount(null) + useSyncCardAssignedToMe({ showOverdue, showChecked: false, now: useNow2() }).size
  );
}
