import { useEffect, useId } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { PromiseStatus } from '../../../model/enums/PromiseStatus';
import { useAuthRetryUpdateUserDetails } from '../../auth/useAuthRetryUpdateUserDetails';
import { useAuthUpdateUserDetailsStatus } from '../../auth/useAuthUpdateUserDetailsStatus';
import { MiniToastNotificationTheme } from '../../kit/toasts/MiniToastNotificationSpec';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

/** While a change to the user's details or settings can't be saved, shows a toast that can save it again. */
export function AppAuthUpdateUserDetailsNotifications(): null {
  const hasFailed = useAuthUpdateUserDetailsStatus() === PromiseStatus.REJECTED;
  const retry = useAuthRetryUpdateUserDetails();
  const toasts = useMiniToastNotifications();
  const id = useId();
  useEffect(() => {
    if (!hasFailed) return;
    toasts.set({
      id,
      theme: MiniToastNotificationTheme.ERROR,
      message: <FormattedMessage id="_.auth.errors.cannot-update-user-details" />,
      actionsId: ['RETRY', 'DISMISS'],
      renderButton: (action) => (
        <FormattedMessage id={action === 'RETRY' ? '_.buttons.tryAgain' : '_.buttons.dismiss'} />
      ),
      onActionClick: (action) => {
        if (action === 'RETRY') retry();
      },
    });
    return () => toasts.delete(id);
  }, [hasFailed, retry, toasts, id]);
  return null;
}
