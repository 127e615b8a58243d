import { useEffect, useRef } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

const TOAST_ID = 'hiddenItem';

/**
 * Returns a function for new tasks or cards. If the view's filter hides the item, it says so in a toast and returns
 * true. The toast disappears with the filter.
 */
export function useReportHiddenItem<Item>(
  filter: ((item: Item) => boolean) | undefined,
): (item: Item) => boolean {
  const toasts = useMiniToastNotifications();
  const hiddenItem = useRef<Item>(null);

  useEffect(() => {
    if (!hiddenItem.current || (filter && !filter(hiddenItem.current))) return;
    hiddenItem.current = null;
    toasts.delete(TOAST_ID);
  }, [filter, toasts]);

  return (item) => {
    const isHidden = !!filter && !filter(item);
    if (isHidden) {
      hiddenItem.current = item;
      const message = <FormattedMessage id="TasksRouteBoard.added-reset-filters" />;
      toasts.set({ ...briefNotification('DEFAULT', message), id: TOAST_ID });
    }
    return isHidden;
  };
}
