import { useEffect, useId } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { PromiseStatus } from '../../../model/enums/PromiseStatus';
import { useAuthRetryUpdateUserDetails } from '../../auth/useAuthRetryUpdateUserDetails';
import { useAuthService } from '../../auth/useAuthService';
import {
  useAuthHasRefusedUpdate,
  useAuthUpdateUserDetailsStatus,
} from '../../auth/useAuthUpdateUserDetailsStatus';
import { useSyncConnectivity } from '../../data/store/useSyncConnectivity';
import { useDebounce } from '../../kit/hooks/useDebounce';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

/**
 * Milliseconds for which a failure must last. When a connection is back, the page learns of it shortly before the main
 * process saves what has failed without it.
 */
const PATIENCE = 1000;

/**
 * While a change to the user's details or settings can't be saved, shows a toast that can save it again. During an
 * outage there is none, because the main process saves the change as soon as the service can be reached. A change
 * that the service has refused was undone, which another toast reports.
 */
export function AppAuthUpdateUserDetailsNotifications(): null {
  const hasFailed = useAuthUpdateUserDetailsStatus() === PromiseStatus.REJECTED;
  const { isOnline } = useSyncConnectivity();
  const isFailing = hasFailed && isOnline;
  const isLasting = useDebounce(isFailing, PATIENCE);
  const isShown = isFailing && isLasting;
  const retry = useAuthRetryUpdateUserDetails();
  const toasts = useMiniToastNotifications();
  const id = useId();
  useEffect(() => {
    if (!isShown) return;
    toasts.set({
      ...errorNotification(<FormattedMessage id="_.auth.errors.cannot-update-user-details" />),
      id,
      // The failure lasts until the user tries again.
      leaves: undefined,
      actionsId: ['RETRY', 'DISMISS'],
      renderButton: (action) => (
        <FormattedMessage id={action === 'RETRY' ? '_.buttons.tryAgain' : '_.buttons.dismiss'} />
      ),
      onActionClick: (action) => {
        if (action === 'RETRY') retry();
      },
    });
    return () => toasts.delete(id);
  }, [isShown, retry, toasts, id]);

  const auth = useAuthService();
  const hasRefusal = useAuthHasRefusedUpdate();
  const refusalId = useId();
  useEffect(() => {
    if (!hasRefusal) return;
    toasts.set({
      ...errorNotification(<FormattedMessage id="_.auth.errors.user-details-refused" />),
      id: refusalId,
      onActionClick: () => auth.dismissRefusedUserDetailsUpdate(),
    });
    return () => toasts.delete(refusalId);
  }, [hasRefusal, auth, toasts, refusalId]);
  return null;
}
