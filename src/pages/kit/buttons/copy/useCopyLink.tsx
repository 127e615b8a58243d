import { useCallback, useContext } from 'react';
import { createGlobalModelId } from '../../../../base/createGlobalModelId';
import { logError } from '../../../../base/logError';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { MessageId } from '../../../../i18n/MessageId';
import { ServiceOriginsContext } from '../../hooks/ServiceOriginsContext';
import { MiniToastNotificationTheme } from '../../toasts/MiniToastNotificationSpec';
import { useMiniToastNotifications } from '../../toasts/MiniToastNotificationsContext';

/** Whether it begins with the address of this application's own pages, which nobody else can open. */
const PAGE_ORIGIN = /^https:\/\/localhost(?=[/?#]|$)/;

export type CopyLink = (link: string, messageId?: MessageId) => Promise<boolean>;

/** Gives a function that copies a link and says so in a toast; it resolves with whether that worked. */
export function useCopyLink(): CopyLink {
  const { web } = useContext(ServiceOriginsContext);
  const { set } = useMiniToastNotifications();
  return useCallback(
    async (link, messageId = '_.link-copied') => {
      try {
        await navigator.clipboard.writeText(link.replace(PAGE_ORIGIN, web));
      } catch (error) {
        logError(error, 'useCopyLink()');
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
