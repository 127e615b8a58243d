import { Timer } from 'lucide-react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { useCanTrackTime } from './useCanTrackTime';
import { useStartTimeTracker } from './useStartTimeTracker';

/** The menu item that starts tracking the user's time on a card. It is hidden where time can't be tracked. */
export function TrackTimeMenuItem({ cardId, hideMenu }: { cardId: string; hideMenu: () => void }) {
  const start = useStartTimeTracker();
  if (!useCanTrackTime(cardId)) return null;
  return (
    <DropdownMenu.Item
      icon={<Timer aria-hidden />}
      onClick={() => {
        hideMenu();
        void start(cardId);
      }}
    >
      <FormattedMessage id="_.timeTracker.start-tracking" />
    </DropdownMenu.Item>
  );
}
