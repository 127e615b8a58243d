import { useNow2 } from '../../kit/hooks/useNow2';
import { useSyncCardsInNextSevenDays } from '../cards/useSyncMyCards';
import { useShowMulticolumnOverdue } from '../settings/userSettingsKeys';
import { getMidnight } from '../tasks/localDates';
import { useSyncOpenCount } from '../tasks/useSyncOpenCount';

/** How many of the user's tasks and cards are open and due within a week. */
export function useSyncTaskGroupsShortcutNextSevenDaysCounter(): number {
  const now = useNow2();
  const [showOverdue] = useShowMulticolumnOverdue();
  const cards = useSyncCardsInNextSevenDays({ showOverdue, showChecked: false, now });
  return useSyncOpenCount(getMidnight(now, 7)) + cards.size;
}
