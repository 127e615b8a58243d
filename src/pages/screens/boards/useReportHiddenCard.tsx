import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { CardFilter } from '../../data/cards/getSectionCards';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

/**
 * Returns a function for new cards. If the board's filter hides the card, it says so in a toast and returns
 * true.
 */
export function useReportHiddenCard(filter: CardFilter | undefined): (card: CardRecord) => boolean {
  const toasts = useMiniToastNotifications();
  return (card) => {
    const isHidden = !!filter && !filter(card);
    if (isHidden)
      toasts.set(briefNotification('DEFAULT', <FormattedMessage id="TasksRouteBoard.added-reset-filters" />));
    return isHidden;
  };
}
