import { useNow2 } from '../../kit/hooks/useNow2';
import { useSyncCardsInNextSevenDays } from '../cards/useSyncMyCards';
import { useShowMulticolumnOverdue } from '../settings/userSettingsKeys';
import { getMidnight } from '../tasks/localDates';
import { useSyncOpenCount } from '../tasks/useSyncOpenCount';

/** Returns the number of the user's open tasks and assigned cards due within seven days, for the sidebar. */
export function useSyncTaskGroupsShortcutNextSevenDaysCounter(): number {
  const now = useNow2();
  const [showOverdue] = useShowMulticolumnOverdue();
  const cards = useSyncCardsInNextSevenDays({ showOverdue, showChecked: false, now });
  return useSyncOpenCount(getMidnight(now, 7)) + cards.size;
}
