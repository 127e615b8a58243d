import { useCallback, useContext } from 'react';
import { createGlobalModelId } from '../../../../base/createGlobalModelId';
import { logError } from '../../../../base/logError';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { MessageId } from '../../../../i18n/MessageId';
import { ServiceOriginsContext } from '../../hooks/ServiceOriginsContext';
import { errorNotification } from '../../toasts/errorNotification';
import { MiniToastNotificationTheme } from '../../toasts/MiniToastNotificationSpec';
import { useMiniToastNotifications } from '../../toasts/MiniToastNotificationsContext';

/** Matches the origin of the app's own pages. URLs with this origin don't work outside the app. */
const PAGE_ORIGIN = /^https:\/\/localhost(?=[/?#]|$)/;

export type CopyLink = (link: string, messageId?: MessageId) => Promise<boolean>;

/** Returns a function that copies a link, shows the outcome in a toast and resolves to true on success. */
export function useCopyLink(): CopyLink {
  const { web } = useContext(ServiceOriginsContext);
  const { set } = useMiniToastNotifications();
  return useCallback(
    async (link, messageId = '_.link-copied') => {
      try {
        await navigator.clipboard.writeText(link.replace(PAGE_ORIGIN, web));
      } catch (error) {
        logError(error, 'useCopyLink()');
        set(errorNotification());
        return false;
      }
      set({
        id: createGlobalModelId(),
        theme: MiniToastNotificationTheme.ACTION,
        message: <FormattedMessage id={messageId} />,
        autoDismiss: true,
        actionsId: [],
        renderButton: () => null,
        onActionClick: () => {},
      });
      return true;
    },
    [web, set],
  );
}
