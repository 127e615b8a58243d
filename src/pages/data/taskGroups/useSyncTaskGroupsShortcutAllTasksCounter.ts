import { useNow2 } from '../../kit/hooks/useNow2';
import { useSyncCardAssignedToMe } from '../cards/useSyncMyCards';
import { useShowMulticolumnOverdue } from '../settings/userSettingsKeys';
import { useSyncOpenCount } from '../tasks/useSyncOpenCount';

/** How many of the user's tasks and cards are open. */
export function useSyncTaskGroupsShortcutAllTasksCounter(): number {
  const [showOverdue] = useShowMulticolumnOverdue();
  return (
    useSyncOpenCount(null) + useSyncCardAssignedToMe({ showOverdue, showChecked: false, now: useNow2() }).size
  );
}
