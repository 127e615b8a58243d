import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { briefErrorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

type FieldErrorCategory = 'cf/createCustomField' | 'cf/updateCustomField' | 'cf/deleteCustomField';

/** Returns a function that tells the user, and the error reports, that a change of a custom field has failed. */
export function useReportFieldError(category: FieldErrorCategory): (error: unknown) => void {
  const toasts = useMiniToastNotifications();
  return useStableCallback((error) => {
    VelmoErrorReporter.addBreadcrumb({ level: 'error', category, message: 'error' });
    toasts.set(
      briefErrorNotification(
        <RequestErrorMessage error={error} fallback="_.errors.unknown.error-occoured" />,
      ),
    );
  });
}
