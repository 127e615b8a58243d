import { captureException } from '../../../model/utils/captureException';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

/** Returns a function that reports and shows the failure of a level change, a removal or leaving a board. */
export function useReportMemberError(): (error: unknown) => void {
  const toasts = useMiniToastNotifications();
  return (error) => {
    captureException(error);
    toasts.set(briefNotification('ERROR', <RequestErrorMessage error={error} />));
  };
}
