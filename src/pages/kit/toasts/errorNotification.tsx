import type { ReactNode } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { type MiniToastNotificationSpec, MiniToastNotificationTheme } from './MiniToastNotificationSpec';

/** Creates an error toast that stays until the user dismisses it. */
export function errorNotification(message?: ReactNode): MiniToastNotificationSpec {
  return {
    id: createGlobalModelId(),
    theme: MiniToastNotificationTheme.ERROR,
    message: message ?? <FormattedMessage id="_.errors.unknown.please-try-again" />,
    actionsId: ['DISMISS'],
    renderButton: () => <FormattedMessage id="_.buttons.dismiss" />,
    onActionClick: () => {},
  };
}

/** Creates an error toast without a button that dismisses itself. */
export function briefErrorNotification(message?: ReactNode): MiniToastNotificationSpec {
  return { ...errorNotification(message), actionsId: [], autoDismiss: true };
}
