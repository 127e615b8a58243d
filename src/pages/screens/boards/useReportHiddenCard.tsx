import { useEffect, useRef } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { CardFilter } from '../../data/cards/getSectionCards';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

const TOAST_ID = 'hiddenCard';

/**
 * Returns a function for new cards. If the board's filter hides the card, it says so in a toast and returns
 * true. The toast disappears with the filter.
 */
export function useReportHiddenCard(filter: CardFilter | undefined): (card: CardRecord) => boolean {
  const toasts = useMiniToastNotifications();
  const hiddenCard = useRef<CardRecord>(null);

  useEffect(() => {
    if (!hiddenCard.current || (filter && !filter(hiddenCard.current))) return;
    hiddenCard.current = null;
    toasts.delete(TOAST_ID);
  }, [filter, toasts]);

  return (card) => {
    const isHidden = !!filter && !filter(card);
    if (isHidden) {
      hiddenCard.current = card;
      const message = <FormattedMessage id="TasksRouteBoard.added-reset-filters" />;
      toasts.set({ ...briefNotification('DEFAULT', message), id: TOAST_ID });
    }
    return isHidden;
  };
}
